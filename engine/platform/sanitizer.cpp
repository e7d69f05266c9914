// What the leak sanitizer shall pass over: libraries that keep things until the program ends. None of it grows.
#ifdef __SANITIZE_ADDRESS__
#include <dlfcn.h>

extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig\n" // its configuration
         "leak:libEGL\n"        // the drawing context and its driver
         "leak:_dri.so\n"
         "leak:libgallium\n"
         "leak:libLLVM\n";
}

// Libraries stay loaded, so that leaks in a driver can be told by its name.
extern "C" int dlclose(void*) { return 0; }
#endif
