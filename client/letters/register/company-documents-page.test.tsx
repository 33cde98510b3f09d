/*
 * Checks that the page's link parameters reach the letter composer: template, person and purpose.
 * It renders the gate rather than the inner page, so the permission check runs as well.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { SAMPLE_PERSON } from '../../../model/letters/sample-person'
import { AppCtx } from '../../core/app-context'
import { AuthContext } from '../../core/auth'
import { fakeFonts, fakeScreen, fakeService } from '../../core/testing'
import { audience, library } from '../testing'
import { CompanyDocumentsGate } from './company-documents-page'

test('a link opens a letter for somebody, with what it is for', async () => {
  fakeScreen()
  fakeFonts()
  // The id has to match the for parameter below, and the first name is what the Send button is
  // expected to carry.
  const people = [{ ...SAMPLE_PERSON, id: 'nila', name: 'Nila Das' }]
  const asks = [{ key: 'purpose', label: 'What it is for', type: 'text' }]
  const [template] = library.templates
  // Answers by function name. Calls other than the letters and the audience get an empty list with
  // a zero total, which suits both the register and the counts.
  fakeService(({ fn }) => {
    if (fn === 'docs.letters') return { ok: true, data: { ...library, templates: [{ ...template, asks }] } }
    return { ok: true, data: fn === 'docs.audience' ? { ...audience, people } : { items: [], total: 0 } }
  })
  // The gate reads the user from the app context and boot from the auth context, so both are given
  // the same one.
  const user = { role: 'manager' }
  render(
    <CompanyDocumentsGate
      page="docs.sent"
      params={{ new: 'Travel NOC', for: 'nila', purpose: 'her visa' }}
    />,
    {
      wrapper: ({ children }) => (
        <AuthContext value={{ boot: { user } } as never}>
          <AppCtx value={{ role: 'manager', user } as never}>{children}</AppCtx>
        </AuthContext>
      ),
    },
  )
  // Waits for the button because the library and the people arrive asynchronously; the purpose can
  // then be read at once.
  expect(await screen.findByRole('button', { name: 'Send to Nila' })).toBeTruthy()
  expect(screen.getByDisplayValue('her visa')).toBeTruthy()
})
