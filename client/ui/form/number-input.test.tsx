import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type ComponentProps, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { NumberInput } from './number-input'

const box = () => screen.getByRole<HTMLInputElement>('textbox')
const reported = vi.fn()

test.each<[string, Partial<ComponentProps<typeof NumberInput>>, string, number | undefined, string]>([
  ['150', { max: 100 }, '150', 100, '100'],
  // at 1 it means 10 already, which must not get into the way of the 5
  ['15', { min: 10 }, '15', 15, '15'],
  ['4', { min: 10 }, '4', 10, '10'],
  ['1x2', {}, '12', 12, '12'],
  ['12.', {}, '12.', 12, '12'],
  ['-7', {}, '7', 7, '7'],
  ['2.6', { step: 1 }, '2.6', 3, '3'],
  ['1.2.', {}, '1.2.', 1.2, '1.2'],
  ['8{Backspace}', {}, '', undefined, ''],
  ['120000', { grouped: true }, '1,20,000', 120_000, '1,20,000'],
  ['১২৫০.৫', { grouped: true, step: 1 }, '1,250.5', 1251, '1,251'],
])('typing %s with %o', async (typed, props, text, value, left) => {
  render(<Amount {...props} />)
  await userEvent.type(box(), typed)
  expect(box().value).toBe(text)
  expect(reported).toHaveBeenLastCalledWith(value)
  await userEvent.tab()
  expect(box().value).toBe(left)
})

test('figures typed into the middle of an amount stay together', async () => {
  render(<Amount grouped />)
  await userEvent.type(box(), '120000')
  await userEvent.type(box(), '34', { initialSelectionStart: 1, initialSelectionEnd: 1 })
  expect(box().value).toBe('1,34,20,000')
})

test('a value set from outside shows', async () => {
  render(<Amount />)
  await userEvent.type(box(), '12')
  await userEvent.click(screen.getByRole('button', { name: 'Usual' }))
  expect(box().value).toBe('40')
})

function Amount(props: Partial<ComponentProps<typeof NumberInput>>) {
  const [value, setValue] = useState<number>()
  const change = (next?: number) => {
    reported(next)
    setValue(next)
  }
  return (
    <>
      <NumberInput {...props} value={value} onChange={change} />
      <button type="button" onClick={() => setValue(40)}>
        Usual
      </button>
    </>
  )
}
