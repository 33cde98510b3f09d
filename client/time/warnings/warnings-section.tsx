/*
 * Shows a person's warnings on their profile and opens the dialogs to send, acknowledge or
 * withdraw one. The list and the viewer's rights come from one rpc call, and each dialog calls
 * reload when it is done, so rows, counts and buttons follow the service's answer instead of being
 * changed locally. A row only reports which answer was chosen; the section keeps that choice and
 * renders the matching dialog.
 */
import { Check, CircleCheck } from 'lucide-react'
import { useState } from 'react'
import { dayOfMoment, shortDate } from '../../../model/dates'
import { firstName } from '../../../model/names'
import { WARNING_LEVELS, WARNING_TOPICS, type Warning } from '../../../model/time/warnings'
import type { ProfilePartProps } from '../../core/client-module'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge, CountBadge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Dot } from '../../ui/dot'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { TitledCard } from '../../ui/titled-card'
import { TheirSide } from '../their-side'
import { AcknowledgeWarningDialog } from './acknowledge-warning-dialog'
import { ActiveWarningsSummary } from './active-warnings-summary'
import { LEVEL_TONES } from './level-bars'
import { SendWarningDialog } from './send-warning-dialog'
import { WithdrawWarningDialog } from './withdraw-warning-dialog'

/** The warnings somebody got, with what they and others can do about them. */
export function WarningsSection({ personId, name }: ProfilePartProps) {
  // Depends on personId, so that moving to another profile loads that person's list.
  const { data, reload } = useLoaded(() => rpc('warnings.list', personId), [personId])
  const [sending, setSending] = useState(false)
  // Keeps the warning and the kind of answer together, so the acknowledge and withdraw dialogs
  // can't both be up, and neither can appear without its warning.
  const [answered, setAnswered] = useState<{ warning: Warning; how: 'ack' | 'withdraw' }>()
  // Draws nothing before the data is there, nor for an empty list when the viewer can't warn.
  // Somebody who can warn still gets the card, as it holds the link to send the first one.
  if (!data || (!data.items.length && !data.canWarn)) return null
  // Clearing the choice unmounts whichever answer dialog is up, and the text typed in it goes too.
  const close = () => setAnswered(undefined)
  // The badge and the summary count different things. With four warnings, of which one is
  // withdrawn and two can be acknowledged by the viewer, the badge gets 2 and the summary gets 3.
  return (
    <div data-tour="profile-warnings" className="min-w-0 scroll-mt-4">
      <TitledCard
        title="Warnings"
        info={<CountBadge n={data.items.filter(({ canAck }) => canAck).length} />}
        action={data.canWarn && <LinkButton onClick={() => setSending(true)}>Send warning</LinkButton>}
      >
        <ActiveWarningsSummary warnings={data.items.filter(({ withdrawnAt }) => !withdrawnAt)} />
        {data.items.length ? (
          <ul className="divide-y divide-line">
            {data.items.map(warning => (
              <WarningRow
                key={warning.id}
                warning={warning}
                onAnswer={how => setAnswered({ warning, how })}
              />
            ))}
          </ul>
        ) : (
          <p className="flex items-center gap-2 text-muted text-sm">
            <CircleCheck aria-hidden="true" className="size-4 text-good" />
            No warnings. A clean record.
          </p>
        )}
      </TitledCard>
      <SendWarningDialog
        open={sending}
        person={{ id: personId, name }}
        topic="policy"
        reason=""
        facts={[]}
        onClose={() => setSending(false)}
        onDone={() => void reload()}
      />
      {answered?.how === 'ack' && (
        <AcknowledgeWarningDialog warning={answered.warning} onClose={close} onDone={() => void reload()} />
      )}
      {answered?.how === 'withdraw' && (
        <WithdrawWarningDialog warning={answered.warning} onClose={close} onDone={() => void reload()} />
      )}
    </div>
  )
}

const dateOf = (moment: string) => shortDate(dayOfMoment(moment))

/**
 * Keeps a row short: of six facts the first four are listed. A withdrawn warning lists none.
 */
const FACTS_SHOWN = 4

/**
 * The buttons follow hasFile, canWithdraw and canAck as they came with the warning; no rights are
 * worked out here. A withdrawn warning stays in the list with a neutral badge and its reason
 * struck through, followed by who withdrew it, when and why.
 */
function WarningRow({ warning, onAnswer }: { warning: Warning; onAnswer(how: 'ack' | 'withdraw'): void }) {
  const { id, level, topic, reason, facts, at, by, personName, response, withdrawnAt } = warning
  // Each row has its own step, so fetching one letter disables the Letter button of that row and
  // leaves the other rows usable.
  const { step, busy } = useStep()
  // The letter is fetched on the click, not with the list, and is handed to openFileData once it
  // has arrived.
  const openLetter = () => step('file', async () => openFileData(await rpc('warnings.file', id)))
  return (
    <li className="grid gap-2 py-4 text-sm first:pt-0 last:pb-0">
      <p className="num flex flex-wrap items-center gap-2">
        <Badge tone={withdrawnAt ? 'neutral' : LEVEL_TONES[level]}>{WARNING_LEVELS[level].title}</Badge>
        <span className="text-muted">{WARNING_TOPICS[topic]}</span>
        <span className="ml-auto text-compact text-muted">{dateOf(at)}</span>
      </p>
      <p className={mergeClasses('whitespace-pre-line', withdrawnAt && 'text-muted line-through')}>
        {reason}
      </p>
      {!withdrawnAt && facts.length > 0 && (
        <ul className="num list-disc pl-5 text-compact text-muted">
          {facts.slice(0, FACTS_SHOWN).map(fact => (
            <li key={fact}>{fact}</li>
          ))}
        </ul>
      )}
      {response && <TheirSide title={`${firstName(personName)}'s side`}>{response}</TheirSide>}
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2 text-compact text-muted">
        <span className="num">
          From {by} · <WarningState warning={warning} />
        </span>
        <span className="ml-auto flex gap-1.5">
          {warning.hasFile && (
            <Button variant="ghost" size="sm" disabled={Boolean(busy)} onClick={openLetter}>
              Letter
            </Button>
          )}
          {warning.canWithdraw && (
            <Button variant="ghost" size="sm" onClick={() => onAnswer('withdraw')}>
              Withdraw
            </Button>
          )}
          {warning.canAck && (
            <Button size="sm" onClick={() => onAnswer('ack')}>
              Acknowledge
            </Button>
          )}
        </span>
      </div>
      {withdrawnAt && (
        <p className="text-compact text-muted">
          Withdrawn by {warning.withdrawnBy}, {dateOf(withdrawnAt)}: {warning.withdrawnReason}
        </p>
      )}
    </li>
  )
}

function WarningState({ warning: { withdrawnAt, acknowledgedAt } }: { warning: Warning }) {
  // Checked before the acknowledgement, so a warning that was acknowledged and later withdrawn
  // reads as withdrawn.
  if (withdrawnAt) return 'Withdrawn'
  return (
    <span
      className={mergeClasses('inline-flex items-center gap-1.5', acknowledgedAt ? 'text-good' : 'text-warn')}
    >
      {acknowledgedAt ? <Check aria-hidden="true" className="size-3.5" /> : <Dot />}
      {acknowledgedAt ? `Acknowledged ${dateOf(acknowledgedAt)}` : 'Not acknowledged yet'}
    </span>
  )
}
