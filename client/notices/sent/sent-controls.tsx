/*
 * Shows the actions that fit a notice's status and the user's role, asks before the drastic ones,
 * and sends each as a call. The actions defined here go through one runner, which shows the
 * resulting text and then tells the parent to refresh. Changing, copying and correcting share one
 * composer, and what was chosen is held in state until it closes. Approving and extending have
 * their own small components further down, which report back through callbacks.
 */
import { Check, ChevronDown, Ellipsis, Send } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { weekdayDate } from '../../../model/dates'
import type { SentNotice } from '../../../model/notices/notice'
import { useApp } from '../../core/app-context'
import { ownDate } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { type AskRequest, ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { useStep } from '../../ui/form/use-saving'
import { useApproval } from '../approvals/use-approval'
import { NoticeComposer, type Written } from '../composer/notice-composer'
import { ExtendDialog } from './extend-dialog'

interface SentControlsProps {
  notice: SentNotice
  onChanged(): void
}

/** What a sender or an owner can do with a notice as it stands. */
export function SentControls({ notice, onChanged }: SentControlsProps) {
  const { user, go } = useApp()
  const { id, status, mine, pendingEnd } = notice
  // Undefined means no composer task is chosen. Its kind also decides, after saving, whether the
  // old notice gets withdrawn.
  const [written, setWritten] = useState<Written>()
  const { busy, step } = useStep()
  const isOwner = user.role === 'owner'
  // A live notice can wait as well, when a new end for it is pending, so an owner may see Approve
  // and Extend side by side.
  const waits = status === 'pending' || Boolean(pendingEnd)
  const isLive = status === 'live' || status === 'ending'
  // Gates the withdraw entry. A pending notice can be taken back only by its sender; an owner
  // looking at somebody else's request gets Approve and Decline instead.
  const isManageable = status !== 'withdrawn' && status !== 'declined' && !(status === 'pending' && !mine)

  // The work returns the text to show, which lets the wording depend on the answer of the service.
  // If it throws, neither the toast nor the refresh follows.
  const run = (name: string, work: () => Promise<string>) =>
    step(name, async () => {
      toast.success(await work())
      onChanged()
    })
  // Up to two questions come before anything is sent. The one about the day off goes first,
  // because its answer is worked into the body of the second. Declining the second stops the whole
  // action, whatever was said to the first.
  const withdraw = async () => {
    // Drafts and pending requests have words of their own; other statuses share the general ones.
    const words = WITHDRAWING[status] ?? WITHDRAW
    const keepsDayOff = await askDayOff(notice)
    const body = [words.body, dayOffText(notice, keepsDayOff)].join(' ')
    if (!(await ask({ ...words, body, cancel: 'Keep it', tone: 'danger' }))) return
    await run('withdraw', async () => {
      await rpc('notices.withdraw', id, { keepsDayOff })
      return status === 'draft' ? 'Draft discarded.' : 'Withdrawn.'
    })
  }
  const end = async () => {
    const words = { title: 'End it before it goes out?', body: dayOffText(notice, false) }
    // Ending a notice that is already live goes through without a question. Only one that hasn't
    // gone out and carries a day off is asked about, since ending it calls that day off.
    const isAsked = !isLive && notice.dayOff
    if (isAsked && !(await ask({ ...words, confirm: 'End now', cancel: 'Keep it', tone: 'danger' }))) return
    await run('end', async () => {
      await rpc('notices.end', id)
      return "Ended. It's off everyone's Home."
    })
  }
  const extend = (end: Date) =>
    run('extend', async () => {
      // The answer tells whether the new end holds at once or still needs an owner, and the
      // message follows it.
      const { state } = await rpc('notices.extend', id, end.toISOString())
      const day = ownDate(end.toISOString())
      return state === 'pending'
        ? `Sent to an owner to approve the new end, ${day}.`
        : `It now shows until ${day}.`
    })
  // Runs after the composer has saved. The withdrawal must come second because it names the new
  // notice in correctedBy. A changed notice keeps its id, so the page stays where it is; a copy or
  // correction has another id, and the page moves on to it.
  const saved = async (copy: { id: string }) => {
    if (written?.kind === 'correction')
      await run('withdraw', async () => {
        await rpc('notices.withdraw', id, { correctedBy: copy.id })
        return 'The old one is withdrawn.'
      })
    onChanged()
    if (copy.id !== id) go('notices', { sent: copy.id })
  }

  return (
    <div
      data-tour="nr-controls"
      className="flex gap-2 max-sm:w-full max-sm:[&>:first-child:not(:last-child)]:grow"
    >
      {waits && isOwner && <Answer notice={notice} onAnswered={onChanged} />}
      {status === 'draft' && (
        <Button
          disabled={Boolean(busy)}
          onClick={() =>
            run('publish', async () => {
              // The state in the answer picks the message, not the role that labels the button.
              const { state } = await rpc('notices.publish', id)
              return state === 'pending' ? 'Sent to an owner for approval.' : 'Posted.'
            })
          }
        >
          <Send />
          {isOwner ? 'Post now' : 'Send for approval'}
        </Button>
      )}
      {(isLive || status === 'scheduled' || status === 'ended') && (
        <ExtendMenu notice={notice} busy={Boolean(busy)} onExtend={extend} />
      )}
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="outline" size="icon" aria-label="More">
            <Ellipsis />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          {mine && ['draft', 'scheduled', 'declined', 'pending'].includes(status) && (
            <DropdownMenuItem onSelect={() => setWritten({ kind: 'change', notice })}>
              {status === 'declined' ? 'Change and send again' : 'Change'}
            </DropdownMenuItem>
          )}
          <DropdownMenuItem onSelect={() => setWritten({ kind: 'copy', notice })}>
            Copy as a new draft
          </DropdownMenuItem>
          {isLive && (
            <DropdownMenuItem onSelect={() => setWritten({ kind: 'correction', notice })}>
              Withdraw and post a corrected one
            </DropdownMenuItem>
          )}
          {(isLive || status === 'scheduled') && <DropdownMenuItem onSelect={end}>End now</DropdownMenuItem>}
          {isManageable && (
            <>
              <DropdownMenuSeparator />
              <DropdownMenuItem className="text-bad" onSelect={withdraw}>
                {(WITHDRAWING[status] ?? WITHDRAW).entry}
              </DropdownMenuItem>
            </>
          )}
        </DropdownMenuContent>
      </DropdownMenu>
      <NoticeComposer written={written} onClose={() => setWritten(undefined)} onSaved={saved} />
    </div>
  )
}

/**
 * The entry is the text in the menu, while title, body and confirm go into the question that
 * follows.
 */
type Question = Pick<AskRequest, 'title' | 'confirm'> & { entry: string; body: string }

const WITHDRAW: Question = {
  entry: 'Withdraw',
  title: 'Withdraw this notice?',
  body: "It leaves everyone's Home and Notices, and open signing requests stop. You keep its record and progress.",
  confirm: 'Withdraw',
}
/**
 * Statuses left out here fall back to the general question, both for the menu entry and for the
 * dialog.
 */
const WITHDRAWING: Partial<Record<SentNotice['status'], Question>> = {
  draft: {
    entry: 'Discard draft',
    title: 'Discard this draft?',
    body: 'Nobody has seen it. It moves to Withdrawn in your list.',
    confirm: 'Discard',
  },
  pending: {
    entry: 'Take back the request',
    title: 'Take back this request?',
    body: "Owners aren't asked any more and nobody sees it. It moves to Withdrawn in your list.",
    confirm: 'Withdraw',
  },
}

/** Whether the company's day off stays without the notice that announced it. */
const askDayOff = async ({ dayOff }: SentNotice) =>
  Boolean(dayOff) &&
  !(await ask({
    title: `Is the day off on ${weekdayDate(dayOff)} called off as well?`,
    body: 'This notice gave it to the whole company.',
    confirm: 'Call it off',
    cancel: 'Keep the day off',
    tone: 'warn',
  }))

/**
 * Gives an empty string when no day off hangs on the notice, so callers can add it without
 * checking first.
 */
function dayOffText({ dayOff }: SentNotice, isKept: boolean) {
  if (!dayOff) return ''
  return isKept
    ? `${weekdayDate(dayOff)} stays a day off.`
    : `The day off on ${weekdayDate(dayOff)} is called off, and whoever was told of it hears so.`
}

/**
 * The hook brings both the actions and the decline dialog, which has to be rendered here for
 * Decline to have somewhere to ask.
 */
function Answer({ notice, onAnswered }: { notice: SentNotice; onAnswered(): void }): ReactNode {
  const { busy, approve, decline, declineDialog } = useApproval(notice, onAnswered)
  return (
    <>
      <Button variant="outline" disabled={busy} onClick={decline}>
        Decline
      </Button>
      <Button disabled={busy} onClick={approve}>
        <Check />
        Approve
      </Button>
      {declineDialog}
    </>
  )
}

/**
 * One day in milliseconds, 24 × 60 × 60 × 1000, to match the numbers that Date works with.
 */
const DAY = 86_400_000
/**
 * The menu lists these in the order written, and the values are days.
 */
const LONGER = { 'One more day': 1, 'Three more days': 3, 'One more week': 7 }

interface ExtendMenuProps {
  notice: SentNotice
  busy: boolean
  onExtend(end: Date): void
}

function ExtendMenu({ notice: { status, endsAt }, busy, onExtend }: ExtendMenuProps) {
  const [isPicking, setPicking] = useState(false)
  // Counts from the present end or from now, whichever is later. With two days left, three more
  // make five from now; a notice that ended last week gets three full days from today, not an end
  // that is already past.
  const later = (days: number) => new Date(Math.max(Date.now(), Date.parse(endsAt)) + days * DAY)
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="outline" disabled={busy} className="max-sm:h-10">
            {status === 'ended' ? 'Show again' : 'Extend'}
            <ChevronDown />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          {Object.entries(LONGER).map(([label, days]) => (
            <DropdownMenuItem key={label} onSelect={() => onExtend(later(days))}>
              {label}
            </DropdownMenuItem>
          ))}
          <DropdownMenuSeparator />
          <DropdownMenuItem onSelect={() => setPicking(true)}>Pick a date…</DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <ExtendDialog
        open={isPicking}
        first={() => later(3)}
        onClose={() => setPicking(false)}
        onExtend={onExtend}
      />
    </>
  )
}
