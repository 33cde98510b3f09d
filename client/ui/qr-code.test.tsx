/*
 * Renders the code of one address and reads the SVG that comes out: its size, where the three
 * corners are, and that no module lies inside them.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { QrCode } from './qr-code'

test('draws the corners that cameras look for as rounded squares, and no modules inside them', async () => {
  const { container } = render(<QrCode text="https://vexokx.test/app?d=iphone" />)
  // The encoder is loaded on demand, so the SVG has to be waited for. 33 is 29 modules plus 2
  // units of margin on either side.
  await expect.poll(() => container.querySelector('svg')?.getAttribute('viewBox')).toBe('0 0 33 33')
  expect(screen.getByRole('img', { name: 'QR code for https://vexokx.test/app?d=iphone' })).toBeTruthy()
  const corners = [...container.querySelectorAll('g')].map(corner => corner.getAttribute('transform'))
  expect(corners).toEqual(['translate(2 2)', 'translate(24 2)', 'translate(2 24)'])

  const modules =
    container
      .querySelector('path')
      ?.getAttribute('d')
      ?.matchAll(/M(\d+) (\d+)/g) ?? []
  const places = [...modules].map(([, x, y]) => [Number(x), Number(y)] as const)
  // Without this, an empty path would pass the check below.
  expect(places.length).toBeGreaterThan(200)
  // With the margin, the corners cover 2 to 8 and 24 to 30, hence the limits.
  const isInCorner = ([x, y]: readonly [number, number]) => (x < 9 && (y < 9 || y > 23)) || (x > 23 && y < 9)
  expect(places.filter(isInCorner)).toEqual([])
})
