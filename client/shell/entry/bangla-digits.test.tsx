/*
 * Types Bangla digits into controlled fields and reads back what React leaves in them, so the
 * rewritten text must have reached the state too.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { useState } from 'react'
import { expect, test } from 'vitest'
import { CodeBox } from '../../ui/code-box'
import { FormInput } from '../../ui/form/form-entries'
import { readBanglaDigits } from './bangla-digits'

function Form() {
  const [phone, setPhone] = useState('')
  const [name, setName] = useState('')
  const [code, setCode] = useState('')
  return (
    <>
      <FormInput aria-label="Phone" type="tel" value={phone} onChange={setPhone} />
      <FormInput aria-label="Name" value={name} onChange={setName} />
      <CodeBox ref={null} value={code} onChange={setCode} disabled={false} invalid={false} />
    </>
  )
}

test('fields for numbers understand Bangla digits, texts keep them', () => {
  // Listens on the window, so it covers the fields rendered afterwards.
  readBanglaDigits()
  render(<Form />)
  const typed = (label: string, value: string) => {
    const field = screen.getByLabelText<HTMLInputElement>(label)
    fireEvent.input(field, { target: { value } })
    return field.value
  }
  expect(typed('Phone', '+৮৮০ ১৭১২')).toBe('+880 1712')
  // The code box drops the space as well, which the phone field keeps.
  expect(typed('6-digit code', '১২৩ ৪৫৬')).toBe('123456')
  // A plain text field matches none of the selectors for numbers.
  expect(typed('Name', 'ফ্ল্যাট ৪')).toBe('ফ্ল্যাট ৪')
})
