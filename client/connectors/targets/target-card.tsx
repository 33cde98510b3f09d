/*
 * Draws one connected address with its status and the actions on it: test, pause or resume, edit,
 * new secret, remove and the delivery log. Test, pause and remove each get a fresh overview from
 * the server and pass it up through onOverview, so the card keeps no copy of the target and
 * redraws from its props. One shared busy step covers all the calls, which keeps a second action
 * from starting while one runs. Editing happens elsewhere: onEdit makes TargetList put a
 * TargetEditor in this card's place.
 */
import { ChevronDown, KeyRound, MoreHorizontal, Pause, Play, Send, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { ConnectorsOverview } from '../../../model/connectors/overview'
import type { ConnectorTarget } from '../../../model/connectors/targets'
import { plural } from '../../../model/words'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { useStep } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import { StatusDot } from '../../ui/status-dot'
import { connectorsApi } from '../connectors-api'
import { DeliveryLog } from './delivery-log'
import { targetStatus } from './target-status'

interface TargetCardProps {
  target: ConnectorTarget
  onOverview(overview: ConnectorsOverview): void
  onEdit(): void
  /** for those that sign what they send */
  onSecret?(secret: string): void
}

/** A connected address, with all that can be done with it. */
export function TargetCard({ target, onOverview, onEdit, onSecret }: TargetCardProps) {
  const { id, kind, name, urlHint, events, enabled, createdBy } = target
  // The step's name tells where the spinner goes: 'test' on the test button, 'more' on the menu
  // button. Whichever it is, test, edit and menu are disabled meanwhile.
  const { busy, step } = useStep()
  // tests only serves as the key of DeliveryLog. It counts up with each test and never goes back,
  // so each value is a new key.
  const [log, showLog] = useState({ isOpen: false, tests: 0 })
  const status = targetStatus(target)

  // A test that fails at the other end still comes back as an answer with ok false, so the
  // overview and the log are updated in both cases.
  const test = () =>
    step('test', async () => {
      const { ok, code, ms, error, overview } = await connectorsApi.test(id)
      onOverview(overview)
      // The new key remounts an open log, which then loads the delivery just made. A closed log
      // stays closed, as isOpen is carried over.
      showLog(now => ({ ...now, tests: now.tests + 1 }))
      if (ok) toast.success(`Delivered (${code}, ${ms} ms).`)
      else toast.error(error || "It didn't arrive.")
    })
  const pause = () =>
    step('more', async () => {
      // Saving takes the whole target, so the unchanged fields go along with the flipped enabled.
      // The address is left out, as in the editor when it isn't retyped; the card has only a hint
      // of it.
      onOverview(await connectorsApi.save({ id, kind, name, events, enabled: !enabled }))
      // enabled is still the value from before the save, so true means that it has just been
      // paused.
      toast.success(enabled ? 'Paused. Nothing is sent until you resume.' : 'Resumed.')
    })
  const makeSecret = async () => {
    // Asked outside the step, so the card isn't marked busy while the question is open.
    const isMeant = await ask({
      title: `Make a new signing secret for “${name}”?`,
      body: 'The old secret stops working at once, so update it wherever you check signatures.',
      confirm: 'Make a new secret',
      tone: 'warn',
    })
    // With no onSecret the optional call skips its argument too, so no secret is replaced that
    // nobody would get to see. The answer goes to the parent, because the card that shows the
    // secret sits above the list.
    if (isMeant) await step('more', async () => onSecret?.((await connectorsApi.rollSecret(id)).secret))
  }
  const remove = async () => {
    const isMeant = await ask({
      title: `Remove “${name}”?`,
      body: 'VexoKX stops sending to it at once.',
      confirm: 'Remove',
      tone: 'danger',
    })
    if (!isMeant) return
    await step('more', async () => {
      // The overview that comes back no longer needs this card: once the parent takes it over, the
      // list is drawn from the remaining targets.
      onOverview(await connectorsApi.remove(id))
      toast.success('Removed.')
    })
  }
  return (
    <li className="rounded-lg border border-line p-4">
      <p className="flex min-w-0 items-center gap-2 font-semibold text-sm">
        <StatusDot tone={status.tone} />
        <span className="truncate">{name}</span>
      </p>
      <p className="mt-1 truncate font-mono text-muted text-xs">{urlHint}</p>
      <p className={`mt-2 text-compact ${status.tone === 'warn' ? 'text-warn' : 'text-muted'}`}>
        {status.text}
      </p>
      <p className="text-compact text-muted">
        {kind === 'webhook'
          ? plural(events.length, 'event')
          : plural(events.length, 'kind of alert', 'kinds of alert')}{' '}
        · added by {createdBy || 'an owner'}
      </p>
      <div className="mt-3 flex items-center gap-1 [&>button]:max-sm:px-2.5">
        <Button
          variant="outline"
          size="sm"
          data-tour="tg-test"
          disabled={Boolean(busy) || !enabled}
          onClick={test}
        >
          {busy === 'test' ? <Spinner /> : <Send />}
          Send test
        </Button>
        <Button
          variant="ghost"
          size="sm"
          data-tour="tg-log"
          aria-expanded={log.isOpen}
          onClick={() => showLog(now => ({ ...now, isOpen: !now.isOpen }))}
        >
          Deliveries
          <ChevronDown className={`transition-transform ${log.isOpen ? 'rotate-180' : ''}`} />
        </Button>
        <Button variant="ghost" size="sm" className="ml-auto" disabled={Boolean(busy)} onClick={onEdit}>
          Edit
        </Button>
        <DropdownMenu>
          <DropdownMenuTrigger asChild>
            <Button
              variant="ghost"
              size="icon"
              data-tour="tg-more"
              aria-label={`More for ${name}`}
              disabled={Boolean(busy)}
            >
              {busy === 'more' ? <Spinner /> : <MoreHorizontal />}
            </Button>
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem onSelect={pause}>
              {enabled ? <Pause /> : <Play />}
              {enabled ? 'Pause sending' : 'Resume sending'}
            </DropdownMenuItem>
            {onSecret && (
              <DropdownMenuItem onSelect={makeSecret}>
                <KeyRound /> New signing secret
              </DropdownMenuItem>
            )}
            <DropdownMenuItem className="text-bad" onSelect={remove}>
              <Trash2 /> Remove
            </DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
      </div>
      {log.isOpen && <DeliveryLog key={log.tests} target={id} />}
    </li>
  )
}
