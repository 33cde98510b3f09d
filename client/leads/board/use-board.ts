/*
 * Gathers what the board shows. Open leads come from the loaded data and paying customers are
 * fetched in pages; both end up in one list of sections, from which the filled columns and the
 * counts follow. Two kept choices steer it: whose leads, and which step.
 */
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { useKeptState } from '../../ui/use-kept-state'
import { useLeads } from '../data/leads-data'
import { phaseCounts } from '../phases/phase-counts'
import { type BoardSection, boardSections, PAYING } from './board-sections'

/** Shows the notes in place of the board. */
export const NOTED = 'noted'

/** What stands on the board: whose leads, on which step. */
export function useBoard() {
  const { boot, me, leads, journey } = useLeads()
  const isManager = me.admin || me.assigner
  const [who, setWho] = useKeptState<'all' | 'mine'>('leads.journey.who', 'all')
  const [step, setStep] = useKeptState('leads.journey.step', '')

  // A kept 'mine' counts for managers only; for anybody else it is ignored, and `owner` stays
  // empty.
  const isMine = isManager && who === 'mine'
  const owner = isMine ? { owner: me.id } : {}
  const open = leads.filter(lead => !lead.closed && (!isMine || lead.owner === me.id))
  const customers = usePages(page => rpc('leads.customers.list', { ...owner, ...page }), owner)
  // A total that isn't there yet counts as 0, which keeps the Paying column out of `filled`.
  const paying = customers.total ?? 0
  const customerPhase = journey.shape.phases.find(({ id }) => id === 'customer')
  const sections: BoardSection[] = [
    ...boardSections(journey, open, isMine ? [] : boot.demos),
    ...(customerPhase
      ? [
          {
            phase: customerPhase,
            columns: [
              {
                ...{ id: PAYING, t: 'Paying', hint: 'Paying customers.', bookings: [], n: paying },
                leads: customers.items ?? [],
              },
            ],
          },
        ]
      : []),
  ]
  const filled = sections.flatMap(({ columns }) => columns.filter(({ n }) => n > 0))
  const noted = open.filter(({ hasNotes }) => hasNotes).length
  // A kept step holds only while its column has something in it. If its n drops to 0, '' is handed
  // out, but the kept value stays, so the step is chosen again once the column fills.
  const isKnown = step === NOTED ? noted > 0 : filled.some(({ id }) => id === step)
  return {
    ...{ isManager, who, setWho, setStep, owner, sections, filled, noted, customers },
    counts: phaseCounts(journey, open, paying),
    /** a step that emptied meanwhile shows all of them */
    step: isKnown ? step : '',
    isEmpty: open.length === 0 && paying === 0,
  }
}

export type Board = ReturnType<typeof useBoard>
