/** What the sign-in and sign-up screens offer and say. */
export const COMPANY_SIZES = ['1-10', '11-50', '51-200', '200+']

export const HEARD_FROM = ['Facebook group', 'A friend', 'LinkedIn', 'Google', 'Belvane team', 'Other']

export const creatingSteps = (company: string) => [
  `Creating ${company || 'your company'}`,
  'Securing your workspace',
  'Switching on People, Hiring and Onboarding',
  'Setting up Leads and Incentives',
  'Loading the Bangladesh compliance calendar',
  'Getting your welcome ready',
]

export const CREATING_STEP_MS = 720
/** The lines run their course, however fast the company is made. */
export const SIGNUP_MIN_WAIT_MS = creatingSteps('').length * CREATING_STEP_MS + 650

/** Where a joiner's code takes them, by the stage of their joining. */
export const JOINER_DESTINATIONS = {
  joining: 'your joining details',
  contract: 'your contract',
  fix: 'the details to fix',
  waiting: 'your joining page',
}

/** Build settings, for whoever has terms of their own. */
export const TERMS_URL: string = import.meta.env.VITE_TERMS_URL ?? '/terms.html'
export const PRIVACY_URL: string = import.meta.env.VITE_PRIVACY_URL ?? '/privacy.html'

const MAIL_TYPOS: Record<string, string[]> = {
  'gmail.com': [
    'gmial.com',
    'gmai.com',
    'gmal.com',
    'gmil.com',
    'gmaill.com',
    'gnail.com',
    'gmail.co',
    'gmail.con',
    'gmail.cm',
    'gmail.om',
  ],
  'yahoo.com': ['yaho.com', 'yahooo.com', 'yhaoo.com', 'yahoo.con', 'yahoo.cm'],
  'hotmail.com': ['hotmial.com', 'hotmal.com', 'hotmai.com', 'hotmail.con', 'hotmail.co'],
  'outlook.com': ['outlok.com', 'outloook.com', 'outlool.com', 'outlook.con', 'outlook.co'],
  'icloud.com': ['iclod.com', 'icloud.con'],
  'live.com': ['live.con'],
}

/** The address somebody probably meant, when its domain looks like a slip. */
export function suggestEmail(typed: string) {
  const [, name, domain = ''] =
    typed
      .trim()
      .toLowerCase()
      .match(/^([^\s@]+)@([^\s@]+)$/) ?? []
  const meant = Object.entries(MAIL_TYPOS).find(([, slips]) => slips.includes(domain))?.[0]
  return meant && `${name}@${meant}`
}
