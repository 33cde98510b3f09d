import type { ReactNode } from 'react'
import type { CandidateMe } from '../../../model/careers/candidate'
import { CodeStep } from './code-step'
import { EmailStep } from './email-step'
import { ProfileStep } from './profile-step'
import { useSignInSteps } from './use-sign-in-steps'

export interface SignInOptions {
  /** on screen */
  open: boolean
  /** signed in, with a name and a number */
  onDone(me: CandidateMe): void
  /** the page to which Google's sign-in comes back */
  next: string
  google: boolean
  /** empty where none is known */
  company?: string
}

/** The sign-in for people who apply, for whatever shows it. */
export function useCandidateSignIn({ open, onDone, next, google, company }: SignInOptions): {
  title: string
  desc: string
  body: ReactNode
} {
  const steps = useSignInSteps({ open, onDone })
  switch (steps.step) {
    case 'email':
      return {
        title: 'Apply with your email',
        desc: "No password. We'll email you a code.",
        body: <EmailStep key="email" steps={steps} next={google ? next : ''} />,
      }
    case 'code':
      return {
        title: 'Check your email',
        desc: `We sent a 6-digit code to ${steps.address}.`,
        body: <CodeStep key="code" steps={steps} />,
      }
    case 'profile':
      return {
        title: 'About you',
        desc: `So ${company || 'the team'} can reach you.`,
        body: <ProfileStep key="profile" steps={steps} />,
      }
  }
}
