/*
 * Finishes on a phone the punch that a computer began. The token from the page's address loads the
 * handoff, which tells the direction and whether it is done or expired, and only an open one gets
 * the button. PunchHere takes a position, sends it with the token and hands the resulting day up
 * to the page, which then shows Done. A position that is too coarse is not sent by itself: where
 * the rules permit, it is kept and offered on a second button.
 */
import { CircleCheck, MapPin, Unlink } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { PunchDirection, PunchState } from '../../../model/time/punch'
import { EXACT_FIX, mayBeApproximate } from '../../../model/time/punch-position'
import type { LocationFix } from '../../../model/time/where'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { findingLabel, fixToSend, locate, locationErrorText } from '../../core/location-fix'
import { onClock } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Page } from '../../ui/page'
import { SectionSkeleton } from '../../ui/skeletons'
import { useTime } from '../use-time-boot'
import { DIRECTION_WORDS } from './direction-words'

/** What the phone shows after scanning a computer's code: it takes the position and finishes the punch. */
export function PhoneCheckInPage({ params: { t: token = '' } }: PageProps) {
  const { data: handoff, error } = useLoaded(() => rpc('time.punch.handoff.get', token), [token])
  const [day, setDay] = useState<PunchState>()
  if (!handoff)
    return error ? (
      <Message icon={<Unlink />} title="This code can't be used" body={error} />
    ) : (
      <Page width="read">
        <SectionSkeleton rows={4} />
      </Page>
    )
  // The handoff isn't loaded again after this phone's own punch, so day is what tells of it. Done
  // is tested before expired, so a finished code still reads as finished once its time is over.
  if (handoff.done || day) return <Done direction={handoff.dir} day={day} />
  if (handoff.expired)
    return (
      <Message
        icon={<Unlink />}
        title="This code has expired"
        body="Start again from your computer for a new one."
      />
    )
  return <PunchHere token={token} direction={handoff.dir} onDone={setDay} />
}

function Done({ direction, day }: { direction: PunchDirection; day: PunchState | undefined }) {
  const { go } = useApp()
  // Breaks have no time in the title, nor has a code that was done before the page opened, since
  // day is missing then.
  const time = direction === 'in' ? day?.in : direction === 'out' ? day?.out : ''
  return (
    <Message
      icon={<CircleCheck className="text-good" />}
      title={`${DIRECTION_WORDS[direction].done}${time ? ` at ${onClock(time)}` : ''}`}
      body="Your computer has it too. You can put your phone away."
    >
      <Button variant="outline" onClick={() => go('time.home')}>
        Open Time
      </Button>
    </Message>
  )
}

interface PunchHereProps {
  token: string
  direction: PunchDirection
  onDone(day: PunchState): void
}

function PunchHere({ token, direction, onDone }: PunchHereProps) {
  const { boot, reload } = useTime()
  const { verb, here } = DIRECTION_WORDS[direction]
  const [acc, setAcc] = useState<number>()
  const [rough, setRough] = useState<LocationFix>()
  const { busy, step } = useStep()

  // If the service refuses, onDone isn't reached and the button stays for another try. The reload
  // isn't awaited, because Done can already be shown from the day in the answer.
  async function send(fix: LocationFix) {
    onDone(await rpc('time.punch.handoff.finish', token, fixToSend(fix)))
    void reload()
  }
  const punchHere = () =>
    step('punch', async () => {
      // Accuracy readings go to the button through setAcc while the position is sought. A failure
      // becomes an Error with words for the person, and acc is cleared either way, so the button
      // says "Working…" rather than an old accuracy during the sending.
      const fix = await locate(setAcc)
        .catch(failure => Promise.reject(new Error(locationErrorText(failure, verb))))
        .finally(() => setAcc(undefined))
      if (fix.acc <= EXACT_FIX) return send(fix)
      // The coarse position is kept and the error is thrown all the same: the person reads why it
      // wasn't sent and, where allowed, finds the second button below. That button sends the kept
      // position, marked as approx, without seeking a new one.
      if (mayBeApproximate(direction, { acc: fix.acc, approxOk: boot.settings.approxOk })) setRough(fix)
      throw new Error(
        `Accurate to ${fix.acc} m only. Turn on precise location for VexoKX, or step outside or near a window, and try again.`,
      )
    })
  return (
    <Message
      icon={<MapPin />}
      title={`Share your location to ${verb}`}
      body="Your phone's exact location is saved with it, as your company asks."
    >
      <Button size="lg" className="num h-13 w-full text-base" disabled={Boolean(busy)} onClick={punchHere}>
        {acc ? findingLabel(acc) : busy ? 'Working…' : here}
      </Button>
      {rough && (
        <Button
          variant="outline"
          size="lg"
          className="num h-12 w-full"
          disabled={Boolean(busy)}
          onClick={() => step('approximate', () => send({ ...rough, approx: true }))}
        >
          Use approximate location (±{rough.acc} m)
        </Button>
      )}
    </Message>
  )
}

interface MessageProps {
  /**
   * Has to render an svg as its outermost element, as the size is set by a selector for direct svg
   * children.
   */
  icon: ReactNode
  title: string
  body: string
  children?: ReactNode
}

function Message({ icon, title, body, children }: MessageProps) {
  return (
    <Page width="read">
      <div className="mx-auto flex max-w-sm flex-col items-center gap-3 pt-[12vh] text-center [&>svg]:size-9">
        {icon}
        <h1 className="num font-semibold text-xl">{title}</h1>
        <p className="mb-4 text-muted text-reading">{body}</p>
        {children}
      </div>
    </Page>
  )
}
