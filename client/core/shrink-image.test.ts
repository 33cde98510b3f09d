/*
 * Runs shrinkImage on files of zeros that have only a name, a type and a size. What the picture
 * measures and how large its copy gets come from stubCanvas, and `drawn` hears the size at which
 * it was painted.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { shrinkImage } from './shrink-image'

const KB = 1024
const drawn = vi.fn()

afterEach(() => vi.unstubAllGlobals())

// The longest side comes down to 2048: for 3000×2000 the factor is 2048 / 3000, and 2000 becomes
// 1365.
test.each<[string, File, [number, number], string]>([
  ['a photo', photo('cat.jpeg', 2000), [3000, 2000], 'cat.jpg image/jpeg 2048×1365'],
  ['a small photo', photo('cat.jpeg', 600), [3000, 2000], 'the same'],
  ['a wide picture', photo('a.b.png', 5000), [4000, 3000], 'a.b.png image/png 2048×1536'],
  ['a PNG that has few pixels', photo('a.png', 5000), [1200, 900], 'the same'],
  ['another format', photo('photo.webp', 900), [1000, 500], 'photo.jpg image/jpeg 1000×500'],
  ['a drawing', photo('logo.svg', 5000), [4000, 4000], 'the same'],
  ['what grows by it', photo('cat.jpg', 720), [800, 600], 'the same'],
])('%s', async (_, file, size, expected) => {
  // At 720 KB the last case is past the 700 KB from which a JPEG is redrawn, but its copy comes to
  // 900 KB, so the original is kept.
  stubCanvas(size, file.size > 800 * KB ? 500 * KB : 900 * KB)
  const result = await shrinkImage(file)
  const [width, height] = drawn.mock.lastCall ?? []
  expect(result === file ? 'the same' : `${result.name} ${result.type} ${width}×${height}`).toBe(expected)
})

test('what only claims to be a picture goes as it is', async () => {
  // The canvas has to be there, or shrinkImage would return the file before it tries to read the
  // picture.
  stubCanvas([1, 1], 1)
  vi.stubGlobal('createImageBitmap', () => Promise.reject(new Error('no picture')))
  const file = photo('cat.jpg', 2000)
  expect(await shrinkImage(file)).toBe(file)
})

function photo(name: string, kilobytes: number) {
  const extension = name.split('.').at(-1)
  const type = `image/${extension === 'jpg' ? 'jpeg' : extension === 'svg' ? 'svg+xml' : extension}`
  return new File([new Uint8Array(kilobytes * KB)], name, { type })
}

function stubCanvas([width, height]: [number, number], encoded: number) {
  // `close` is needed: redraw calls it at the end, and a throw there would make shrinkImage return
  // the original.
  vi.stubGlobal('createImageBitmap', async () => ({ width, height, close() {} }))
  vi.stubGlobal(
    'OffscreenCanvas',
    class {
      constructor(
        readonly width: number,
        readonly height: number,
      ) {}
      getContext = () => ({ fillRect() {}, drawImage: () => drawn(this.width, this.height) })
      convertToBlob = async ({ type }: { type: string }) => new Blob([new Uint8Array(encoded)], { type })
    },
  )
}
