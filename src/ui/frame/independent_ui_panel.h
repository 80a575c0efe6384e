#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace UI {

struct IIndependentUIProperties {
  virtual ~IIndependentUIProperties() = default;
  /// It is shown once, and only who showed it hides it.
  bool CheckForAlreadyShown = false;
  /// What it fills.
  Engine::Ref<Engine::Object> Parent;
  /// Who shows it.
  std::string ScreenName;
};

/// Something that several screens show inside themselves, and that exists only once. They ask for it by the name of
/// its template in `assets/ui/panels`: `RequestShowIndependentUI`, `RequestHideIndependentUI`.
class IndependentUIPanel : public Engine::Component {
 public:
  void Show(std::shared_ptr<IIndependentUIProperties> to);
  void Hide(const std::string& screenName);

 protected:
  virtual void OnShown() {}
  virtual void OnHidden() {}
  virtual bool Accepts(const IIndependentUIProperties&) const { return true; }

  std::shared_ptr<IIndependentUIProperties> properties;
  BOOST_DESCRIBE_CLASS(IndependentUIPanel, (), (), (), ())
};

template <class T>
class AIndependentUIPanel : public IndependentUIPanel {
 protected:
  const T& Properties() const { return static_cast<const T&>(*properties); }
  bool Accepts(const IIndependentUIProperties& given) const override { return dynamic_cast<const T*>(&given); }
};

/// Keeps them.
class IndependentUIPanels : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  /// Made when it is first asked for.
  IndependentUIPanel* Find(const std::string& name, bool make);

  std::vector<Engine::Ref<IndependentUIPanel>> panels;
  BOOST_DESCRIBE_CLASS(IndependentUIPanels, (), (), (), ())
};

}  // namespace UI
