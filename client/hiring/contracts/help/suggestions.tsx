/*
 * Lets a person choose among the changes of a finished job and see the resulting text before
 * taking it. One list of ticked ids drives it all: the groups of changes and the law cards edit
 * it, the preview asks the server for the text it leads to, and the final button sends the same
 * ids and passes the answer to onUse. Wide screens show changes and preview side by side, narrow
 * ones use tabs.
 */
import { type ReactNode, useState } from 'react'
import type { AssistJob } from '../../../../model/hiring/contract-help'
import { plural } from '../../../../model/words'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { Button } from '../../../ui/button'
import { useStep } from '../../../ui/form/use-saving'
import { NoteBox } from '../../../ui/note-box'
import { Spinner } from '../../../ui/spinner'
import { Tabs } from '../../../ui/tabs'
import { useIsDesktop } from '../../../ui/use-media'
import { useSettled } from '../../../ui/use-settled'
import { AssistFooter } from './assist-frame'
import { ChangeGroups } from './change-groups'
import { DraftPaper } from './draft-paper'
import type { ImproveFlowProps } from './improve-flow'
import { LawCheckList } from './law-check-list'

interface SuggestionsProps extends ImproveFlowProps {
  id: string
  job: AssistJob
}

/** What Vexo found, to tick, beside what the contract then says. */
export function Suggestions({ id, job, actions, contract, library, onClose, onUse }: SuggestionsProps) {
  const { changes, law, report } = job
  // Starts with the changes the job marks as on, law clauses included. The function runs on the
  // first render only, so a later render doesn't overwrite what the person has ticked since.
  const [ticked, setTicked] = useState(() => changes.filter(({ on }) => on).map(one => one.id))
  // Kept here although only the narrow layout reads it, so the chosen tab survives a switch to the
  // wide layout and back.
  const [tab, setTab] = useState('changes')
  const isDesktop = useIsDesktop()
  const { busy, step } = useStep()
  const checksLaw = actions.includes('law')
  // Changes made for the law are left out because they are offered on the law cards. The count in
  // the summary and the button that ticks everything therefore leave them alone, while the final
  // button counts them when ticked.
  const listed = changes.filter(({ action }) => action !== 'law')

  // Takes the given ids out first and then appends them if they are to be on, so ticking twice
  // leaves no duplicate. With a and b ticked, turning on b and c gives a, b, c; turning off b
  // gives a.
  const tick = (ids: string[], isOn: boolean) =>
    setTicked(now => [...now.filter(one => !ids.includes(one)), ...(isOn ? ids : [])])
  // The server builds the text again from the current ticks, so a preview that still lags behind
  // can't decide what goes in.
  const putIn = () => step('put', async () => onUse(await rpc('hiring.contract.sortApply', id, ticked)))

  const changesShown = listed.length ? (
    <ChangeGroups changes={listed} ticked={ticked} onTick={tick} />
  ) : (
    <p className="text-muted">
      {actions.every(action => action === 'law')
        ? 'Only the law check ran.'
        : 'Nothing to change: it already reads well.'}
    </p>
  )
  // False when the law check wasn't asked for, which React renders as nothing. The full list of
  // changes goes in, since the filtered one lacks the clauses these cards look up.
  const lawShown = checksLaw && (
    <LawCheckList
      items={law}
      isHeldToLaw={report.isHeldToLaw === true}
      changes={changes}
      ticked={ticked}
      onTick={tick}
    />
  )
  const preview = <Preview id={id} ticked={ticked} contract={contract} library={library} />
  // The ids must match the keys of the object that picks the narrow layout's content. The law tab
  // exists only when its content does.
  const tabs = [
    { id: 'changes', label: `Changes (${listed.length})` },
    ...(checksLaw ? [{ id: 'law', label: `Law (${law.length})` }] : []),
    { id: 'preview', label: 'Preview' },
  ]

  return (
    <div className="flex min-h-full flex-col lg:h-full">
      <Summary job={job} count={listed.length} checksLaw={checksLaw}>
        <TickAll ids={listed.map(one => one.id)} ticked={ticked} onTick={tick} />
      </Summary>
      {isDesktop ? (
        <div className="mx-auto grid min-h-0 w-full max-w-[1240px] grow grid-cols-2">
          <div className="quiet-scroll grid content-start gap-8 overflow-y-auto px-6 py-5">
            {changesShown}
            {lawShown}
          </div>
          <section
            aria-label="What goes in"
            className="quiet-scroll overflow-y-auto border-line border-l px-6 py-5"
          >
            <h2 className="mb-3 font-semibold">What goes in</h2>
            {preview}
          </section>
        </div>
      ) : (
        <div className="grid grow grid-cols-1 content-start gap-4 px-4 py-4">
          <Tabs label="What to look at" stretch tabs={tabs} value={tab} onChange={setTab} />
          {{ changes: changesShown, law: lawShown, preview }[tab]}
        </div>
      )}
      <AssistFooter note="Only what you tick goes in. Words nobody changed stay exactly as they were, and Undo brings your text back.">
        <Button variant="outline" onClick={onClose}>
          Keep mine
        </Button>
        <Button disabled={!ticked.length || Boolean(busy)} onClick={putIn}>
          {busy && <Spinner />}
          Put {plural(ticked.length, 'change')} in place
        </Button>
      </AssistFooter>
    </div>
  )
}

interface SummaryProps {
  job: AssistJob
  count: number
  checksLaw: boolean
  children: ReactNode
}

/**
 * Shows counts and what the contract reads as. That the law check found nothing is said only when
 * it ran and the contract is held to the law.
 */
function Summary({ job: { law, report }, count, checksLaw, children }: SummaryProps) {
  const { kindLabel, stats, limits } = report
  return (
    <div className="border-line border-b bg-card px-4 py-3 md:px-6">
      <div className="mx-auto grid max-w-[1240px] gap-2.5">
        <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
          <p className="grow basis-64 text-sm">
            {plural(count, 'suggestion')}
            {checksLaw &&
              (law.length ? (
                <>
                  , <span className="text-warn">{plural(law.length, 'law item')}</span>
                </>
              ) : (
                report.isHeldToLaw && ', nothing found by the law check'
              ))}
            {kindLabel && `, reads as: ${kindLabel}`}, every paragraph kept.
            {stats && <span className="text-warn"> {stats.stopped}</span>}
          </p>
          {children}
        </div>
        {limits && <NoteBox tone="violet">{limits}</NoteBox>}
      </div>
    </div>
  )
}

interface TickAllProps {
  ids: string[]
  ticked: string[]
  onTick(ids: string[], isOn: boolean): void
}

function TickAll({ ids, ticked, onTick }: TickAllProps) {
  // For an empty list this would be true, but nothing is drawn then. With one of three ticked it
  // is false, so the click ticks all three; the next click clears them.
  const isAll = ids.every(id => ticked.includes(id))
  if (!ids.length) return null
  return (
    <Button variant="outline" size="sm" onClick={() => onTick(ids, !isAll)}>
      {isAll ? 'Untick all' : 'Accept all'}
    </Button>
  )
}

/** The text with what is ticked, once nobody has ticked for a moment; what fails leaves the last one. */
function Preview({
  id,
  ticked,
  ...paper
}: Pick<SuggestionsProps, 'id' | 'contract' | 'library'> & { ticked: string[] }) {
  // Sorting makes the key independent of the order of ticking: b then a and a then b both give
  // "a,b", so no new request is made. Ids must not contain a comma, since the key is split again
  // for the request. An empty key is handled apart there, as splitting it would give one empty id.
  const chosen = useSettled(ticked.toSorted().join(), 250)
  const { data } = useLoaded(
    () => rpc('hiring.contract.sortApply', id, chosen ? chosen.split(',') : []),
    [chosen],
    { live: false, lasting: true },
  )
  // Only the time before the first answer shows this placeholder.
  if (!data) return <div className="h-[600px] animate-pulse rounded-lg bg-line" />
  return <DraftPaper {...paper} doc={data.doc} />
}
