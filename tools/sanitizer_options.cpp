// Linked into what is built with sanitizers. ASAN_OPTIONS in the environment still counts more.

/// Each test starts a game that ends within seconds. What it gives back is watched for a while (4 MB later it may
/// be used again), not for as long as 256 MB last, which was for ever: fresh memory was a third of all that tests
/// cost. Twelve callers are enough to find who took a piece. For a rare fault, watch all of it:
/// `ASAN_OPTIONS=quarantine_size_mb=256:malloc_context_size=30 ./test`.
///
/// The sanitizer of GCC 12 guesses where the C library keeps what belongs to one thread, and where such a piece
/// begins a page it guesses wrong and dies at the program's end, once in a thousand times. It finds those pieces on
/// its own as well, as it finds all others.
extern "C" [[gnu::no_sanitize_address]] const char* __asan_default_options() {
  return "handle_sigill=1:quarantine_size_mb=4:thread_local_quarantine_size_kb=64:malloc_context_size=12:"
         "intercept_tls_get_addr=0";
}
