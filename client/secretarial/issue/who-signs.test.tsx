/*
 * Checks short labels, the list of signers and the letterhead panel, the last two through small
 * components that run the real hooks. The signed-in user is a shared object and the service a
 * fake, so a test sets the role or the reply before it renders. What the hooks hold is seen
 * through the page: the signers as list items, the letterhead choice as JSON in an output.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Role } from '../../../model/access'
import { bookView } from '../../../model/secretarial/book-view'
import type { PaperSigner, PaperSpec } from '../../../model/secretarial/event-paper'
import { fakeScreen, fakeService } from '../../core/testing'
import { sampleBook } from '../testing'
import { LetterheadPanel } from './letterhead-panel'
import { paperShortLabel } from './paper-short-label'
import { useLetterheadChoice } from './use-letterhead-choice'
import { useSigningPlan } from './use-signing-plan'
import { WhoSigns } from './who-signs'

/**
 * vi.mock is lifted above the imports, so what its factory uses has to be hoisted as well. The
 * object stays the same throughout; tests change its role in place.
 */
const me = vi.hoisted(() => ({ id: 'karim', name: 'Karim Uddin', role: 'owner' as Role }))
vi.mock('../../core/app-context', () => ({ useApp: () => ({ user: me }) }))
// Later tests set another role on the shared user, which would leak into the next one without
// this.
beforeEach(() => {
  fakeScreen()
  me.role = 'owner'
})

const user = userEvent.setup()
const view = bookView(sampleBook(), '2026-06-10')

// The rows cover the order of the rules: a certificate's number beats the label of its kind, and
// that label beats the title, so "Certified copy: Form of words" isn't taken for a form. The
// letters show when the word "letter" is added and when it isn't.
test.each([
  ['certificate', 'Share certificate no. 12: Nusrat Jahan', 'Certificate 12'],
  ['extract', 'Certified copy: Form of words', 'Certified copy'],
  ['application', 'Form XII: changes in directors', 'Form XII'],
  ['letter', "Managing Director's agreement: Karim Uddin", "Managing Director's agreement"],
  ['letter', 'Letter to Padma Bank: opening an account', 'Padma Bank letter'],
  ['letter', 'Letter of authority: Karim Uddin', 'Letter of authority'],
  ['letter', 'Closing of account', 'Closing of account'],
] as const)('a %s called “%s” is “%s” for short', (kind, title, short) => {
  expect(paperShortLabel({ kind, title })).toBe(short)
})

const paper = (kind: PaperSpec['kind'], ...people: PaperSigner[]) => ({
  kind,
  title: 'Paper',
  layout: { sign: { kind: 'directors' as const, people } },
})
const karim = { pid: 'karim', name: 'Karim Uddin' }
/**
 * Made to try the merging: Karim signs two papers under two titles, Nusrat comes before him on the
 * first paper, Abdul Bari has a name but no id, and the last place has neither and must not be
 * listed.
 */
const papers = [
  paper('notice', { pid: 'nusrat', name: 'Nusrat Jahan', title: 'Director' }),
  paper('minutes', { ...karim, title: 'Chairman' }, { pid: '', name: 'Abdul Bari', title: 'Director' }),
  paper('extract', { ...karim, title: 'Director' }, { pid: '', name: '', title: 'Director' }),
]

/**
 * Hooks need a component to run in; the button stands in for the switch that turns asking off.
 */
function Signing() {
  const signing = useSigningPlan(view)
  return (
    <>
      <button type="button" onClick={() => signing.setAsks(false)}>
        In ink
      </button>
      <WhoSigns papers={papers} signing={signing} />
    </>
  )
}

test('everybody is listed once, whoever issues first, with how they sign', async () => {
  // The reply reads this variable when it is made, so setting it between the two renders changes
  // what the second one loads.
  let image = ''
  fakeService(() => ({ ok: true, data: { image, name: 'Karim Uddin', title: '' } }))
  const { unmount } = render(<Signing />)
  await screen.findByText('You sign now: set up your signature below')
  expect(await screen.findByRole('button', { name: 'Draw it' })).toBeTruthy()
  // The signature is loaded on mounting, so the first screen has to go before the new picture can
  // be seen.
  unmount()

  image = 'data:image/png;base64,AAAA'
  render(<Signing />)
  const rows = () => screen.getAllByRole('listitem').map(({ textContent }) => textContent)
  await vi.waitFor(() => expect(screen.queryByRole('button', { name: 'Draw it' })).toBeNull())
  // textContent joins the paragraphs without a space, hence "DirectorMinutes". Karim leads
  // although the notice names Nusrat first, and his titles and papers are merged into one row.
  expect(rows()).toEqual([
    'Karim Uddin (you), Chairman, DirectorMinutes · Certified copyYou sign now, as you issue',
    'Nusrat Jahan, DirectorNoticeAsked to e-sign in VexoKX',
    'Abdul Bari, DirectorMinutesSigns in ink (no VexoKX account)',
  ])
  // Row 1 is Nusrat, who has an id: she was asked to e-sign a moment ago, and signs in ink only
  // because asking is now off.
  await user.click(screen.getByRole('button', { name: 'In ink' }))
  expect(rows()[1]).toContain('Signs in ink')
})

function Letterhead({ onSaved }: { onSaved(): Promise<void> }) {
  const letterhead = useLetterheadChoice()
  return (
    <>
      <LetterheadPanel view={view} letterhead={letterhead} onSaved={onSaved} />
      <output>{JSON.stringify(letterhead.choice)}</output>
    </>
  )
}
/**
 * An output element has the role "status". The text is parsed back, so a choice is either a
 * boolean or a design.
 */
const choice = () => JSON.parse(screen.getByRole('status').textContent ?? '')

test('a design is for these papers alone until it is saved', async () => {
  const service = fakeService()
  const reread = vi.fn(async () => {})
  render(<Letterhead onSaved={reread} />)
  expect(choice()).toBe(true)
  await user.click(screen.getByRole('button', { name: 'Design' }))
  await user.click(screen.getByRole('radio', { name: 'Band' }))
  await user.click(screen.getByRole('button', { name: 'Colour #1F4FD1' }))
  expect(choice().design).toMatchObject({ layout: 'banner', accent: '#1F4FD1', footer: 'bar' })
  expect(screen.getByText(/Changed on this screen/)).toBeTruthy()
  expect(service.sent).toEqual([])

  // Off and on again has to give the same design: the switch and the draft are kept apart, so
  // turning the letterhead off doesn't lose it.
  const chosen = choice()
  const toggle = screen.getByRole('switch', { name: /Official header and footer/ })
  await user.click(toggle)
  expect(choice()).toBe(false)
  await user.click(toggle)
  expect(choice()).toEqual(chosen)

  await user.click(screen.getByRole('button', { name: 'Save for every document' }))
  expect(service.sent).toMatchObject([{ fn: 'docs.letterhead.design', args: [chosen.design, chosen.use] }])
  expect(reread).toHaveBeenCalledOnce()
  // True without a design means that the draft is gone and the saved letterhead applies.
  expect(choice()).toBe(true)
})

test.each([
  ['owner', 'Add your logo'],
  ['admin', 'The name (an owner adds the logo)'],
] as const)('without a logo, an %s reads “%s”', async (role, text) => {
  me.role = role
  render(<Letterhead onSaved={async () => {}} />)
  await user.click(screen.getByRole('button', { name: 'Design' }))
  expect(screen.getByText(text)).toBeTruthy()
})

// The switch is there for a member as well; only the button that opens the design is kept from
// them.
test('a member turns the letterhead off, but designs nothing', () => {
  me.role = 'member'
  render(<Letterhead onSaved={async () => {}} />)
  expect(screen.getByRole('switch')).toBeTruthy()
  expect(screen.queryByRole('button', { name: 'Design' })).toBeNull()
})
