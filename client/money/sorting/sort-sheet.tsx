/*
 * Shows the proposals for one request in groups, and lets those with records rights approve
 * several at once, by tick or all ready ones together. The list comes from acc.sort.list; once it
 * has arrived with ai.bank on, a second call asks a model for more and reloads the list if
 * something was suggested. Ticks live here rather than in the groups, so one selection spans them
 * all and feeds the footer button.
 */
import { Sparkles } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { SORT_SCOPE_LABELS, type SortList, type SortRequest } from '../../../model/money/sorting'
import { LiveAreas } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { Section } from '../../ui/layout'
import { EmptyState, ErrorState, PreviewStatus } from '../../ui/states'
import { WorkingLabel } from '../../ui/working-label'
import { useMoneyRights } from '../kit/money-section'
import { SuggestionList } from './suggestion-list'
import { useApproving } from './use-approving'

interface SortSheetProps {
  request: SortRequest
  open: boolean
  onClose(): void
}

/** What is proposed for the books, for somebody to approve: nothing is posted before. */
export const SortSheet = (props: SortSheetProps) => (
  <LiveAreas value={AREAS}>
    <Sheet {...props} />
  </LiveAreas>
)

/**
 * Read when SortSheet renders, by which time the module has finished loading, so it may stand
 * below its user. Being one constant, it keeps the same identity between renders.
 */
const AREAS = ['money', 'documents']

function Sheet({ request, open, onClose }: SortSheetProps) {
  const { scope, place_id } = request
  // Scope and place_id are listed instead of request, because a caller may build a new object with
  // the same contents.
  const { data, error, reload } = useLoaded(() => rpc('acc.sort.list', request), [scope, place_id])
  const { records } = useMoneyRights()
  // undefined means that nobody has touched a tick yet, which differs from an empty array, where
  // everything has been unticked.
  const [picked, setPicked] = useState<string[]>()
  const { busy, approve } = useApproving()
  const isAsking = useModelReading(request, Boolean(records && data?.ai.bank), reload)
  // Both flags are needed: a preselected item without can_confirm stays out of the bulk approval.
  const ready = data?.items.filter(({ preselect, can_confirm }) => preselect && can_confirm) ?? []
  // Looked up in the present list, so an id that went away with a reload drops out of the count
  // and the approval.
  const ticked = data?.items.filter(({ id }) => picked?.includes(id)) ?? []
  // With three ready rows and picked undefined, all three show ticked. Unticking one stores the
  // other two ids, and unticking those leaves [], so the footer disappears instead of falling back
  // to the ready rows.
  const chosen = picked ? ticked : ready
  // Clears the picks only when approve resolves to true; the default of ready rows then applies
  // again to what remains.
  const approveAll = async (name: string, items: SortList['items']) => {
    if (await approve(name, items)) setPicked(undefined)
  }
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      wide
      title={
        <span className="flex items-center gap-2">
          <Sparkles className="size-4.5 text-violet-ink" aria-hidden="true" />
          Sort with Vexo
        </span>
      }
      desc={`${SORT_SCOPE_LABELS[scope]}. Vexo proposes, Money checks every figure, you approve. Nothing is posted until you do.`}
      footer={
        records &&
        chosen.length > 0 && (
          <div className="flex items-center justify-between gap-3">
            <span role="status" className="text-sm">
              {chosen.length} selected
            </span>
            <Button disabled={Boolean(busy)} onClick={() => approveAll('selected', chosen)}>
              Approve selected ({chosen.length})
            </Button>
          </div>
        )
      }
    >
      {!data && error && <ErrorState compact error={error} retry={reload} />}
      {!data && !error && (
        <PreviewStatus page="money.review" text="Vexo is reading and checking…" className="py-12" />
      )}
      {data && (
        <div className="pt-5">
          {records && ready.length > 0 && (
            <Button
              variant="outline"
              className="mb-6"
              disabled={Boolean(busy)}
              onClick={() => approveAll('ready', ready)}
            >
              Approve all ready ({ready.length})
            </Button>
          )}
          {data.groups.map(({ key, title, desc }) => (
            <Section key={key} title={title}>
              <p className="-mt-2 mb-3 text-compact text-muted">{desc}</p>
              <SuggestionList
                items={data.items.filter(({ group }) => group === key)}
                {...(records && { picked: chosen.map(({ id }) => id), onPick: setPicked })}
              />
            </Section>
          ))}
          {!data.items.length && (
            <EmptyState
              compact
              title="Nothing to sort"
              body="Every line and document here is sorted, or waits for something Vexo can't prove yet."
            />
          )}
          {isAsking && <WorkingLabel>Vexo is reading the descriptions of the other lines</WorkingLabel>}
          <Notes list={data} />
        </div>
      )}
    </PanelSheet>
  )
}

/** Once each time it opens: what a model reads joins the list. */
function useModelReading(request: SortRequest, isOn: boolean, onDone: () => Promise<void>) {
  const [isAsking, setIsAsking] = useState(false)
  // An effect event sees the latest request and onDone without making them dependencies, so a new
  // onDone function doesn't ask the model again.
  const ask = useEffectEvent(async () => {
    setIsAsking(true)
    // without it the list stands as it is
    const { suggested } = await rpc('acc.sort.run', request).catch(() => ({ suggested: 0 }))
    if (suggested) await onDone()
    setIsAsking(false)
  })
  useEffect(() => {
    // Stays false until the list has loaded, as the ai.bank flag comes with it.
    if (isOn) void ask()
  }, [isOn])
  return isAsking
}

const Notes = ({ list: { items, more, reading, ai } }: { list: SortList }) => (
  <div className="mt-4 grid gap-2 text-compact text-muted">
    {more && <p>There is more: it follows once some of these are approved.</p>}
    {items.length > 0 && !ai.bank && (
      <p>
        Vexo's reading of bank descriptions is off: these come from exact matches, your rules and what you did
        before.
      </p>
    )}
    {reading && (
      <p>Vexo is still reading new documents. What they prove shows here when you open this again.</p>
    )}
  </div>
)
