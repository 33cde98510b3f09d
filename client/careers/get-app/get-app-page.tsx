/*
 * Suggests the phone app to somebody about to start, with an install card, a few reasons and two
 * buttons. Both buttons lead through the same function, which notes on the device that the page
 * was seen and then hands control back to the parent. The page itself doesn't decide where to go
 * next.
 */
import { ArrowRight, Check } from 'lucide-react'
import type { SiteCompany } from '../../../model/careers/candidate'
import { deviceStorage } from '../../core/device-storage'
import { ActionBar } from '../frame/action-bar'
import { DISPLAY, LEAD, PRIMARY, QUIET } from '../frame/controls'
import { SiteFrame } from '../frame/site-frame'
import { useTitle } from '../use-title'
import { InstallCard } from './install-card'
import { PhoneArt } from './phone-art'

interface GetAppPageProps {
  /**
   * null still draws the header, without a mark, and the text then says "Your team", as it does
   * for an empty name.
   */
  company: SiteCompany | null
  accent?: string | undefined
  /** what they will sign in with */
  email?: string
  onDone(): void
}

/** For whoever is about to begin: the app on their phone, ready for the first day. */
export function GetAppPage({ company, accent, email, onDone }: GetAppPageProps) {
  useTitle('Get the VexoKX app')
  // The mark is set before `onDone`, so it is already there for whatever the parent does next.
  // Skipping counts as seen, just like continuing.
  const leave = () => {
    markGetAppSeen()
    onDone()
  }
  // Continue comes first in the markup, so it is on top where the buttons are stacked on phones;
  // from `md` up, `order-last` and the auto margin move it to the right end.
  return (
    <SiteFrame company={company} accent={accent} footer={false}>
      <div className="ap-enter flex flex-col items-center pt-4">
        <PhoneArt />
        <h1 className={`${DISPLAY} mt-8 text-center`}>Get the VexoKX app</h1>
        <p className={`${LEAD} mt-4 text-center`}>
          {company?.name || 'Your team'} works in VexoKX. Keep it on your phone, ready for your first day.
          {email && (
            <>
              {' '}
              You'll sign in with <b className="font-semibold text-foreground">{email}</b>.
            </>
          )}
        </p>
        <InstallCard />
        <ul className="mt-6 w-full space-y-2.5 text-reading">
          {REASONS.map(reason => (
            <li key={reason} className="flex gap-3">
              <Check className="mt-0.5 size-4 shrink-0 text-violet-ink" aria-hidden="true" />
              {reason}
            </li>
          ))}
        </ul>
      </div>
      <ActionBar>
        <button
          type="button"
          className={`${PRIMARY} md:order-last md:ml-auto md:min-w-[200px]`}
          onClick={leave}
        >
          Continue
          <ArrowRight className="ap-arrow" aria-hidden="true" />
        </button>
        <button type="button" className={QUIET} onClick={leave}>
          Skip for now
        </button>
      </ActionBar>
    </SiteFrame>
  )
}

/**
 * Each text is also its item's React key, so no two may be the same.
 */
const REASONS = [
  'Everything your team shares with you, in one place',
  'A tap on your phone when something needs you',
  'Sign in with a code from your email, no password',
]

/**
 * Changing this key would make devices that have already seen the page count as new.
 */
const markGetAppSeen = () => deviceStorage.set('vkx.getapp.seen', '1')
