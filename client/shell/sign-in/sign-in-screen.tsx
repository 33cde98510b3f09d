/*
 * Lays out the way in: a greeting beside a column that shows one step at a time, picked by
 * `signIn.step`. `useSignIn` holds the steps' shared state, and `useFounding` adds the making of a
 * company. A founder's token goes through `opening` first, so that a cover shows before `done`
 * passes it to the gate. The tours are registered by the bare import, for its side effect.
 */
import './sign-in-tours'
import { useEffect, useState } from 'react'
import type { WelcomeInfo } from '../../../model/shell/methods'
import { setFreshSignIn } from '../../core/sign-in-storage'
import { ArtPanel } from '../../ui/art-panel'
import { BrandLockup } from '../../ui/brand/brand-lockup'
import { useTourPlayer } from '../../ui/tour/use-tour-player'
import { CodeStep } from './code-step'
import { CompanySetUp } from './company-set-up'
import { EmailStep } from './email-step'
import { HiredStep } from './hired-step'
import { JoinerStep } from './joiner-step'
import { MakingSteps } from './making-steps'
import { OpeningCover } from './opening-cover'
import { SignInTheme } from './sign-in-theme'
import { useFounding } from './use-founding'
import { useSignIn } from './use-sign-in'
import { WrittenStep } from './written-step'

/**
 * How long, in milliseconds, the cover lies over the form before `done` replaces this screen.
 */
const COVER_MS = 820

/** Nobody types a password: an address, a mailed code, and they are in. */
export function SignInScreen({ note, done }: { note?: string; done(token: string): void }) {
  const signIn = useSignIn(done)
  // Holds the founder's token, not a flag: empty means no cover, and `useFounding` fills it once
  // the company is made.
  const [opening, setOpening] = useState('')
  const { company, made, found } = useFounding(signIn, setOpening)
  const { step } = signIn
  // The company step has a tour of its own; the others share `signin`. The chip is hidden while a
  // company is being made.
  const tour = useTourPlayer(step === 'company' ? 'signup' : 'signin')

  useEffect(() => {
    if (!opening) return
    // Must come before `done`, which puts the gate in its loading state: `GateSplash` reads this
    // flag to choose the cover over the loader.
    setFreshSignIn(true)
    const timer = setTimeout(() => done(opening), COVER_MS)
    // Leaving the screen, or a new `done`, cancels the pending call, so an old one can't start the
    // session as well.
    return () => clearTimeout(timer)
  }, [opening, done])

  return (
    <div className="grid h-full grid-cols-1 overflow-y-auto lg:grid-cols-[minmax(0,1.05fr)_minmax(0,1fr)]">
      <Greeting welcome={signIn.welcome} />
      <main className="flex min-h-full flex-col px-5 pb-8 sm:px-10">
        <div className="pa-bar flex h-16 shrink-0 items-center gap-2">
          <span className="mr-auto lg:invisible">
            <BrandLockup />
          </span>
          {step !== 'making' && tour.chip}
          <SignInTheme />
        </div>
        {tour.player}
        <div className="mx-auto flex w-full max-w-[400px] grow flex-col justify-center py-8">
          {step === 'hired' && <HiredStep signIn={signIn} />}
          {step === 'email' && <EmailStep signIn={signIn} note={note} />}
          {step === 'code' && <CodeStep signIn={signIn} />}
          {step === 'joiner' && <JoinerStep signIn={signIn} />}
          {step === 'written' && <WrittenStep signIn={signIn} />}
          {step === 'company' && <CompanySetUp signIn={signIn} onFound={found} />}
          {step === 'making' && <MakingSteps company={company} made={made} />}
        </div>
      </main>
      {opening && <OpeningCover reveal label={company ? `Opening ${company}` : undefined} />}
    </div>
  )
}

function Greeting({ welcome }: { welcome: WelcomeInfo | undefined }) {
  // Undefined both before `welcome` is there and when it names no company; either way the general
  // panel shows.
  const company = welcome?.company
  return company ? (
    <ArtPanel title="Welcome to" accent="the team.">
      Your work at {company} starts here: your profile, your learning and your team, in one place.
    </ArtPanel>
  ) : (
    <ArtPanel title="Run your whole team from" accent="one calm place.">
      Hiring, onboarding, leads, incentives, payroll and compliance, built for how companies in Bangladesh
      actually work.
    </ArtPanel>
  )
}
