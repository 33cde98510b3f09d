/** Until a joiner has finished their onboarding, only these pages are open to them. */
interface OnboardingLock {
  locked: boolean
  allowed?: string[]
}

const OPEN_PAGES = [
  ...['home', 'training', 'people.me', 'time', 'docs.inbox', 'notify', 'chat'],
  // what they are asked to read and to sign, their pay slips, and their own account
  ...['notices', 'sign', 'compliance.salary', 'settings.account', 'account.delete'],
]
/** Where courses and journeys are set up; joiners only take them. */
const SET_UP_PAGES = [
  'training.board',
  'training.courses',
  'training.builder',
  'training.templates',
  'training.person',
]

export function onboardingAllows(page: string, lock?: OnboardingLock) {
  if (!lock?.locked || page === 'training.course') return true
  if (SET_UP_PAGES.includes(page)) return false
  return (lock.allowed ?? OPEN_PAGES).some(open => page === open || page.startsWith(`${open}.`))
}
