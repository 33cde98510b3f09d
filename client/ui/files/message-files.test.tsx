/*
 * Checks what a reader sees and can press when files hang on a message: a grid of pictures, a
 * player for sound and links for the rest. The tests find parts by role and name, then act through
 * clicks, keys or media events sent by hand. A fake screen is set before each test and the drawn
 * tree is taken down after it, so no test finds buttons left by another.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeScreen } from '../../core/testing'
import { MessageFiles, type SharedFile } from './message-files'

const user = userEvent.setup()
const file = (name: string, mime: string, more = {}): SharedFile => ({
  id: name,
  name,
  mime,
  url: `/f/${name}`,
  size: 2048,
  ...more,
})
const button = (name: string) => screen.getByRole('button', { name })

beforeEach(() => fakeScreen())
afterEach(cleanup)

test('the fourth picture leads to those that are not drawn', async () => {
  const names = ['One', 'Two', 'Three', 'Four', 'Five', 'Six']
  render(
    <MessageFiles files={[...names.map(name => file(name, 'image/png')), file('Plan', 'image/svg+xml')]} />,
  )
  // Six pictures fill four buttons, and the last one's text counts the rest: 6 − 4 = 2. The images
  // add no text of their own.
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual(['', '', '', '+2'])
  // a drawing that could run something is a file like others
  expect(screen.getByRole('link').textContent).toContain('Plan')
  await user.click(button('Open Four'))
  await user.keyboard('{ArrowRight}')
  // Four opens at index 3, so one step right is index 4, written as 5. The viewer counts six
  // pictures, not the four in the grid and not the drawing.
  expect(screen.getByRole('dialog').querySelector('p')?.textContent).toBe('5 of 6 · Five')
})

test('a picture is a small copy until it is opened, unless it moves', async () => {
  const url = '/f/1.a?e=9&s=x'
  const { container, rerender } = render(<MessageFiles files={[file('Door', 'image/png', { url })]} />)
  // The address has its only x at the end, so the second part of the split is just what a smaller
  // copy adds to it, and empty for an untouched address.
  const shown = () => [...container.querySelectorAll('img')].map(({ src }) => src.split('x')[1])
  expect(shown()).toEqual(['&w=960'])
  await user.click(button('Open Door'))
  expect(screen.getByRole('dialog').querySelector('img[alt="Door"]')?.getAttribute('src')).toBe(url)
  const more = [file('Door', 'image/png', { url }), file('Wave', 'image/gif', { url })]
  rerender(<MessageFiles files={more} />)
  // Two pictures share the width, so the copy asked for is 480 wide instead of 960. The GIF keeps
  // its own address.
  expect(shown()).toEqual(['&w=480', ''])
})

test('a voice note plays from where it is put, as fast as was chosen', async () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
  const { container } = render(<MessageFiles files={[file('Voice', 'audio/webm', { secs: 75.4 })]} />)
  const audio = container.querySelector('audio') as HTMLAudioElement
  // what a browser recorded has no length of its own
  Object.defineProperty(audio, 'duration', { value: Number.POSITIVE_INFINITY })
  fireEvent.loadedMetadata(audio)
  // The length of 75.4 seconds that came with the file is shown, as the element itself reports an
  // endless one.
  expect(container.textContent).toContain('1:15')

  await user.click(button('Playback speed'))
  await user.click(button('Play voice message'))
  expect([play.mock.calls.length, audio.playbackRate]).toEqual([1, 1.5])
  // The mocked play sends no event, so the player learns that it runs only from this one.
  fireEvent.play(audio)
  fireEvent.change(screen.getByRole('slider', { name: 'Position' }), { target: { value: '30' } })
  expect(audio.currentTime).toBe(30)
  expect(container.textContent).toContain('0:30')
  fireEvent.ended(audio)
  expect(button('Play voice message')).toBeDefined()
})
