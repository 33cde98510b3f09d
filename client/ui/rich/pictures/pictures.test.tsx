/*
 * Checks how picture files become data addresses, how they enter an editor, and which pasted files
 * count as pictures. The browser's image decoding, object URLs and canvas output are replaced, so
 * that a test decides the measurements through size and the length of an encoded address through
 * canvas.lengths. Each encoding leaves its canvas size and its type and quality in canvas, where
 * the tests read them back. The setup before each test resets the lengths and the record, so a
 * test changes them in its own body, before it prepares a picture.
 */
import { Editor } from '@tiptap/core'
import { StarterKit } from '@tiptap/starter-kit'
import { toast } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import { addPictures } from './add-pictures'
import { pictureFilesOf } from './picture-files'
import { PictureNode } from './picture-node'
import { preparePicture } from './prepare-picture'

const failed = vi.spyOn(toast, 'error').mockReturnValue('')
/** What the browser would draw and write. */
const canvas = { width: 0, height: 0, lengths: {} as Record<string, number>, encoded: [] as string[] }

beforeEach(() => {
  failed.mockClear()
  // A new lengths object each time keeps what one test assigns out of the next. Width and height
  // need no reset, as the next encoding overwrites them.
  Object.assign(canvas, { lengths: { 'image/png': 100, 'image/jpeg': 100 }, encoded: [] })
  Object.assign(URL, { createObjectURL: () => 'blob:picture', revokeObjectURL() {} })
  HTMLImageElement.prototype.decode = async () => {}
  size(500, 300)
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(null)
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockImplementation(function (
    this: HTMLCanvasElement,
    type = '',
    quality,
  ) {
    Object.assign(canvas, { width: this.width, height: this.height })
    canvas.encoded.push(`${type} ${quality ?? ''}`.trim())
    const start = `data:${type};base64,`
    // The address shrinks with the quality: 900,000 at 0.74 gives about 666,000 characters. The
    // prefix is taken off the repeats because the limits count the whole address.
    return start + 'A'.repeat((canvas.lengths[type] ?? 0) * (quality ?? 1) - start.length)
  })
})

function size(width: number, height: number) {
  // These are set on the prototype, as the code under test makes its own image. Without
  // configurable, the second call would throw.
  for (const [name, value] of Object.entries({ naturalWidth: width, naturalHeight: height }))
    Object.defineProperty(HTMLImageElement.prototype, name, { value, configurable: true })
}

/**
 * The size is only claimed, so a file over 15 MB takes no memory.
 */
const file = (name: string, type = 'image/jpeg', bytes = 10) =>
  Object.defineProperty(new File([], name, { type }), 'size', { value: bytes })

test.each([
  ['a wide photograph is made narrower', [3000, 1500], 'image/jpeg', {}, [1400, 700], ['image/jpeg 0.84']],
  ['a tall picture keeps its size', [500, 5000], 'image/webp', {}, [500, 5000], ['image/jpeg 0.84']],
  ['a small PNG stays one', [500, 300], 'image/png', {}, [500, 300], ['image/png']],
  [
    'a large PNG becomes a JPEG, as good as there is room for',
    [500, 300],
    'image/png',
    { 'image/png': 450_000, 'image/jpeg': 900_000 },
    [500, 300],
    ['image/png', 'image/jpeg 0.84', 'image/jpeg 0.74', 'image/jpeg 0.62'],
  ],
])('%s', async (_, [width = 0, height = 0], type, lengths, drawn, encoded) => {
  size(width, height)
  // In the last case the PNG comes to exactly 450,000, which is already too long. The JPEG then
  // gives 756,000, 666,000 and 558,000, the first below 650,000, so 0.5 is not tried.
  Object.assign(canvas.lengths, lengths)
  expect(await preparePicture(file('a', type))).toContain('data:image/')
  expect([canvas.width, canvas.height]).toEqual(drawn)
  expect(canvas.encoded).toEqual(encoded)
})

test('pictures go in one after the other until there are enough, and one that fails keeps none back', async () => {
  const editor = new Editor({ extensions: [StarterKit, PictureNode], content: '<p>Text</p>' })
  editor.storage.image.most = 2
  editor.commands.setTextSelection(5)
  canvas.lengths['image/jpeg'] = 650_000
  await addPictures(editor, [
    file('drawing.svg', 'image/svg+xml'),
    file('huge.jpg', 'image/jpeg', 15 * 1024 * 1024 + 1),
    file('team_photo-2024.jpg'),
    file('b.png', 'image/png'),
    file('c.png', 'image/png'),
    file('d.png', 'image/png'),
  ])
  const pictures = editor.getJSON().content.filter(({ type }) => type === 'image')
  expect(pictures.map(({ attrs }) => ({ ...attrs, src: '' }))).toEqual([
    { src: '', alt: 'team photo 2024', align: 'center', width: 100 },
    { src: '', alt: 'b', align: 'center', width: 100 },
  ])
  // Two files are left over once two pictures are in, yet the limit is reported once.
  expect(failed.mock.calls.flat()).toEqual([
    'Use a PNG, JPEG, WebP or GIF picture.',
    'That picture is over 15 MB.',
    'Use at most 2 pictures.',
  ])
})

test('one that is too detailed, or no picture at all, says so', async () => {
  // Even at the lowest quality, 0.5, this leaves 1,000,000 characters.
  canvas.lengths['image/jpeg'] = 2_000_000
  await expect(preparePicture(file('a'))).rejects.toThrow('too detailed')
  HTMLImageElement.prototype.decode = () => Promise.reject(new Error('broken'))
  await expect(preparePicture(file('a'))).rejects.toThrow("That picture couldn't be opened.")
})

test.each([
  ['a copied picture', '<img src="https://a.test/a.png">', 1],
  ['cells of a spreadsheet, which come with a picture of them', '<table><tr><td>42</td></tr></table>', 0],
])('%s', (_, html, taken) => {
  // The text file is there to be passed over, so a copied picture counts as one.
  const files = [file('image.png', 'image/png'), file('notes.txt', 'text/plain')]
  const data = { files, getData: () => html } as unknown as DataTransfer
  expect(pictureFilesOf(data)).toHaveLength(taken)
})
