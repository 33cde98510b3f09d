/*
 * Asks a signed-in person whether an app may work in VexoKX as them, and hands the answer to its
 * caller. What it shows comes from `asked`: a `blocked` text leaves only the way back, otherwise
 * the person picks an access level and allows or cancels. The picked level lives here until Allow
 * sends it through `onAnswer`, while `busy` comes back from the caller and locks the controls
 * until the answer is through.
 */
import { ArrowRight, Eye, History, Lock } from 'lucide-react'
import { useState } from 'react'
import { ROLE_LABELS } from '../../../model/access'
import type { AiAccess } from '../../../model/ai-apps/methods'
import { useAuth } from '../../core/auth'
import { BrandMark } from '../../ui/brand/brand-mark'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { NoteBox } from '../../ui/note-box'
import { Spinner } from '../../ui/spinner'
import { AppIcon } from '../app-icon'
import { AccessChoice } from './access-choice'
import { shownName } from './shown-name'
import type { Asked } from './use-consent'

interface ConsentRequestProps {
  asked: Asked
  /** the answer that is on its way */
  busy: string
  /**
   * Gets the access level that was picked, or 'deny' from Cancel and from the way back of a
   * blocked request. In `useConsent` a 'deny' leaves at once, while a yes first shows for 900 ms
   * that it worked.
   */
  onAnswer(answer: AiAccess | 'deny'): void
}

export function ConsentRequest({ asked, busy, onAnswer }: ConsentRequestProps) {
  const { app, me, company, blocked, loopback, host } = asked
  const auth = useAuth()
  const name = shownName(asked)
  // Starts at 'write' only if `writes` holds and the app asked for 'write'; with `writes` false, a
  // request for 'write' starts at 'read'. This is read on the first render only, so a later change
  // of `asked` doesn't move the choice.
  const [access, choose] = useState<AiAccess>(asked.writes && asked.asked === 'write' ? 'write' : 'read')
  // An empty `busy` means that no answer is on its way. Its value picks the button with the
  // spinner: 'deny' puts it on Cancel, 'read' or 'write' on Allow, and both buttons are disabled
  // meanwhile.
  const isBusy = Boolean(busy)
  return (
    <>
      <div aria-hidden="true" className="mb-6 flex items-center gap-4">
        <span className="grid size-12 place-items-center rounded-lg bg-violet-soft">
          <BrandMark gradient size={26} />
        </span>
        <span className="flex gap-1.5">
          {[0, 160, 320].map(delay => (
            <span
              key={delay}
              className="size-1.5 animate-pulse rounded-full bg-violet"
              style={{ animationDelay: `${delay}ms` }}
            />
          ))}
        </span>
        <AppIcon app={app} size="lg" />
      </div>
      <h1 className="break-words font-semibold text-2xl tracking-[-0.02em]">
        {name} wants to work in VexoKX as you
      </h1>
      <p className="mt-2 text-muted text-sm">
        As {me.name}, {ROLE_LABELS[me.role]} at {company}.{' '}
        <LinkButton onClick={() => auth?.signOut()}>Not you?</LinkButton>
      </p>
      {blocked ? (
        <>
          <NoteBox tone="bad" className="mt-6">
            {blocked}
          </NoteBox>
          <Button
            variant="outline"
            className="mt-4 h-11 w-full"
            disabled={isBusy}
            onClick={() => onAnswer('deny')}
          >
            {isBusy && <Spinner />}
            Back to {name}
          </Button>
        </>
      ) : (
        <>
          <AccessChoice asked={asked} value={access} disabled={isBusy} onChoose={choose} />
          <Assurances name={name} />
          {loopback && (
            <NoteBox className="mt-5">
              This is an app running on this computer ({host}). It calls itself {name}, but VexoKX can't check
              that. Continue only if you just started it yourself, for example Claude Code.
            </NoteBox>
          )}
          <div className="mt-6 flex gap-3 max-sm:flex-col-reverse">
            <Button variant="ghost" className="h-11" disabled={isBusy} onClick={() => onAnswer('deny')}>
              {busy === 'deny' && <Spinner />}
              Cancel
            </Button>
            <Button className="h-11 grow text-reading" disabled={isBusy} onClick={() => onAnswer(access)}>
              {isBusy && busy !== 'deny' && <Spinner />}
              Allow and go back
              <ArrowRight />
            </Button>
          </div>
          <p className="mt-4 text-center text-compact text-faint">You'll return to {host}</p>
        </>
      )}
    </>
  )
}

function Assurances({ name }: { name: string }) {
  // `as const` keeps each row a pair of icon and text, so the destructuring below gets a component
  // it can render. The text is also the React key, so no two rows may read the same.
  const lines = [
    [Eye, `Exactly your access, nothing more. What you can't see in VexoKX, ${name} can't either.`],
    [Lock, 'Never your sign-in, ID or bank numbers, or company secrets.'],
    [History, 'Every action is logged. End it any time in VexoKX › AI apps.'],
  ] as const
  return (
    <ul className="mt-5 space-y-2.5 text-compact text-muted">
      {lines.map(([Icon, line]) => (
        <li key={line} className="flex items-start gap-2.5">
          <Icon aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
          {line}
        </li>
      ))}
    </ul>
  )
}
