//! shader Quillmere/HiddenFrame
// The renderer skips what has this shader: frames of a model that don't show.
#ifdef VERTEX
void main() { gl_Position = vec4(0.0, 0.0, 2.0, 1.0); }
#else
void main() {}
#endif
