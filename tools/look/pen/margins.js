// A wide window shows more than the scene. What ends at the scene's edge (walls, floors, hills, rails) goes on there.

const { path, pathData } = require('./shapes');

const SIDE = 600, ABOVE = 340; // how far everything is drawn out, more than is shown
const WIDTH = 1080;

const number = (text, name) => Number(text.match(new RegExp(` ${name}="([^"]+)"`))[1]);

// Straight pieces of an outline that lie on an edge, or 20 beyond it, move outwards; ends of lines that reach it, too.
function stretch(part, axis, edge, out) {
  const across = axis === 'x' ? 'y' : 'x';
  const isBottom = axis === 'y' && out > edge; // floors may reach further down
  const beyond = (point) => (point[axis] - edge) * Math.sign(out - edge);
  const isOut = (point) => (isBottom ? beyond(point) > -0.6 : [0, 10, 20].some((much) => Math.abs(beyond(point) - much) < 0.6));
  const moved = (point) => { const copy = point.clone(); copy[axis] = out; return copy; };
  const isAlong = (one, two, along, least) => Math.abs(one[along] - two[along]) > least;
  if (part.closed) {
    for (let i = part.curves.length - 1; i >= 0; i--) {
      const { point1, point2 } = part.curves[i];
      if (part.curves[i].isStraight() && isOut(point1) && isOut(point2) && isAlong(point1, point2, across, 4) && !isAlong(point1, point2, axis, 2)) {
        part.insertSegments(i + 1, [moved(point1), moved(point2)]);
      }
    }
    return;
  }
  for (const [end, next] of [[part.firstSegment, part.firstSegment.next], [part.lastSegment, part.lastSegment.previous]]) {
    if (next && isOut(end.point) && isAlong(end.point, next.point, axis, 4) && !isAlong(end.point, next.point, across, 2)) end.point = moved(end.point);
  }
}

function widenPath(data, top, height) {
  const shape = path(data);
  for (const part of shape.children || [shape]) {
    stretch(part, 'x', 0, -SIDE);
    stretch(part, 'x', WIDTH, WIDTH + SIDE);
    stretch(part, 'y', top, top - ABOVE);
    stretch(part, 'y', top + height, top + height + ABOVE);
  }
  return pathData(shape);
}

const touches = (data, top) => (data.match(/-?[\d.]+/g) || []).some((one) => one <= Math.max(top, 0) || one >= WIDTH);

/// `top`: where the scene begins in the coordinates of the drawing, `height`: how far it goes.
const widen = (svg, { top = 0, height = 1160 } = {}) => svg
  .replace(/ d="([^"]+)"/g, (whole, data) => (touches(data, top) ? ` d="${widenPath(data, top, height)}"` : whole))
  .replace(/<rect [^>]+>/g, (rect) => (number(rect, 'width') < WIDTH ? rect : rect
    .replace(/ x="[^"]+"/, ` x="${-SIDE}"`).replace(/ width="[^"]+"/, ` width="${WIDTH + 2 * SIDE}"`)
    .replace(/ y="[^"]+"/, ` y="${top - ABOVE}"`).replace(/ height="[^"]+"/, ` height="${number(rect, 'height') + ABOVE}"`)));

module.exports = { widen };
