// One triangle over the whole drawing; every pixel of it is one cell of the dither.
const CORNERS = 'attribute vec2 corner; void main() { gl_Position = vec4(corner, 0.0, 1.0); }'

/**
 * Places are measured in heights of the drawing, from the lower left. `flow` bends noise by noise
 * twice; `touched` adds the lens and ripples at the pointer and the ring of the pulse; `main` dims
 * the lowest part to 82% and dithers the sum into four colours. A value of 0.5 gives 1.5 plus the
 * dither's share, so half of the cells get level 1 and half level 2. At the ends the level can be
 * -1 or 4, which the comparisons turn into the first and last colour.
 */
const PICTURE = `
precision highp float;
uniform vec2 size;
uniform float time;
uniform float seed;
uniform vec3 pointer;
uniform vec3 pulse;
uniform vec3 colors[4];

float hash(vec2 p) {
  p = fract(p * vec2(123.34, 456.21));
  p += dot(p, p + 45.32);
  return fract(p.x * p.y);
}

float noise(vec2 p) {
  vec2 cell = floor(p);
  vec2 share = smoothstep(0.0, 1.0, p - cell);
  return mix(
    mix(hash(cell), hash(cell + vec2(1.0, 0.0)), share.x),
    mix(hash(cell + vec2(0.0, 1.0)), hash(cell + vec2(1.0, 1.0)), share.x),
    share.y);
}

float fractal(vec2 p) {
  float sum = 0.0;
  float amplitude = 0.5;
  for (int octave = 0; octave < 5; octave++) {
    sum += amplitude * noise(p);
    p = vec2(1.6 * p.x - 1.2 * p.y, 1.2 * p.x + 1.6 * p.y);
    amplitude *= 0.5;
  }
  return sum;
}

float flow(vec2 p) {
  vec2 q = vec2(
    fractal(1.7 * p + vec2(seed, seed + 0.06 * time)),
    fractal(1.7 * p + vec2(5.2 - 0.05 * time, 1.3 - 0.05 * time)));
  vec2 r = vec2(
    fractal(1.3 * p + 2.2 * q + vec2(1.7, 9.2) + 0.04 * time),
    fractal(1.3 * p + 2.2 * q + vec2(8.3, 2.8) - 0.035 * time));
  return fractal(1.1 * p + 2.6 * r);
}

float touched(vec2 p) {
  float near = distance(p, pointer.xy);
  float lens = 0.42 * exp(-18.0 * near * near);
  float ripple = 0.05 * sin(34.0 * near - 3.2 * time) * exp(-5.0 * near);
  float ring = 14.0 * (distance(p, pulse.xy) - 1.4 * pulse.z);
  return pointer.z * (lens + ripple) + 0.55 * (1.0 - pulse.z) * exp(-ring * ring);
}

float bayer2(vec2 cell) {
  cell = floor(cell);
  return fract(cell.x / 2.0 + cell.y * cell.y * 0.75);
}

float bayer(vec2 cell) {
  return bayer2(cell) + bayer2(cell / 2.0) / 4.0 + bayer2(cell / 4.0) / 16.0;
}

void main() {
  vec2 cell = floor(gl_FragCoord.xy);
  vec2 p = cell / size.y;
  float rise = smoothstep(0.0, 1.0, min(1.0, (cell.y + 0.5) / (0.6 * size.y)));
  float value = (1.15 * flow(p) - 0.12 + touched(p)) * (0.82 + 0.18 * rise);
  float level = floor(4.0 * clamp(value, 0.0, 0.999) + bayer(mod(cell, 8.0)) - 0.5);
  vec3 color = level < 0.5 ? colors[0] : level < 1.5 ? colors[1] : level < 2.5 ? colors[2] : colors[3];
  gl_FragColor = vec4(color, 1.0);
}`

interface Frame {
  columns: number
  rows: number
  time: number
  /**
   * In cells from the lower left corner, as the shader counts; a strength of 0 takes the pointer's
   * effect away.
   */
  pointer: { x: number; y: number; strength: number }
  /**
   * From 0 to 1 the ring widens to 1.4 heights and fades. Without a pulse it has to be 1, since 0
   * draws a bright spot at x and y.
   */
  pulse: { x: number; y: number; progress: number }
}

/** Nothing when the browser gives no WebGL or can't compile the picture. */
export function flowProgram(canvas: HTMLCanvasElement, colors: number[][], seed: number) {
  const gl = canvas.getContext('webgl', {
    antialias: false,
    premultipliedAlpha: false,
    powerPreference: 'low-power',
  })
  const program = gl && link(gl)
  if (!program) return

  const place = (name: string) => gl.getUniformLocation(program, name)
  const [size, time, pointer, pulse] = [place('size'), place('time'), place('pointer'), place('pulse')]
  // biome-ignore lint/correctness/useHookAtTopLevel: WebGL's name, no hook
  gl.useProgram(program)
  // A uniform keeps its value in the program, so the seed and colours are set once and `draw` sets
  // the rest. The calls reach the program in use, hence after `useProgram`.
  gl.uniform1f(place('seed'), seed)
  // Takes four colours of three channels from 0 to 255; the shader wants shares of 1.
  gl.uniform3fv(
    place('colors'),
    colors.flat().map(channel => channel / 255),
  )
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
  // The corners (3, -1) and (-1, 3) lie far outside the view, so that one triangle covers the
  // whole square from -1 to 1.
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 3, -1, -1, 3]), gl.STATIC_DRAW)
  const corner = gl.getAttribLocation(program, 'corner')
  gl.enableVertexAttribArray(corner)
  gl.vertexAttribPointer(corner, 2, gl.FLOAT, false, 0, 0)

  return {
    draw(frame: Frame) {
      const { columns, rows } = frame
      // Sets the viewport alone: the canvas itself must already measure `columns` × `rows` pixels.
      gl.viewport(0, 0, columns, rows)
      gl.uniform2f(size, columns, rows)
      gl.uniform1f(time, frame.time)
      // Divided by the rows on both axes, to match the shader's heights: column 90 of a drawing
      // with 40 rows becomes 2.25.
      gl.uniform3f(pointer, frame.pointer.x / rows, frame.pointer.y / rows, frame.pointer.strength)
      gl.uniform3f(pulse, frame.pulse.x / rows, frame.pulse.y / rows, frame.pulse.progress)
      gl.drawArrays(gl.TRIANGLES, 0, 3)
    },
    release() {
      // Frees the graphics memory without waiting for garbage collection; browsers keep only a
      // limited number of contexts alive. Nothing can be drawn afterwards.
      gl.getExtension('WEBGL_lose_context')?.loseContext()
    },
  }
}

function link(gl: WebGLRenderingContext) {
  const program = gl.createProgram()
  const corners = compile(gl, gl.VERTEX_SHADER, CORNERS)
  const picture = corners && compile(gl, gl.FRAGMENT_SHADER, PICTURE)
  // Also covers a failed vertex shader, since `picture` is then undefined or null too.
  if (!picture) return
  gl.attachShader(program, corners)
  gl.attachShader(program, picture)
  gl.linkProgram(program)
  // Two shaders that compile can still fail to link, which shows only here.
  return gl.getProgramParameter(program, gl.LINK_STATUS) ? program : undefined
}

function compile(gl: WebGLRenderingContext, type: number, source: string) {
  const shader = gl.createShader(type)
  // A lost context gives no shader; the caller then goes without a drawing instead of meeting an
  // exception.
  if (!shader) return
  gl.shaderSource(shader, source)
  gl.compileShader(shader)
  if (gl.getShaderParameter(shader, gl.COMPILE_STATUS)) return shader
  // biome-ignore lint/suspicious/noConsole: only the device that fails can tell what its compiler disliked
  console.error('MotionField shader', gl.getShaderInfoLog(shader))
}
