let known: boolean | undefined

/** Whether this browser can draw maps; found out once. */
export function webglOk() {
  known ??= test()
  return known
}

function test() {
  try {
    const canvas = document.createElement('canvas')
    return Boolean(
      globalThis.WebGLRenderingContext && (canvas.getContext('webgl2') ?? canvas.getContext('webgl')),
    )
  } catch {
    return false
  }
}
