// Pixel by pixel the same as the picture.
vec4 paint() { return texelFetch(page, ivec2(gl_FragCoord.xy), 0); }
