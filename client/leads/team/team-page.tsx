/*
 * Chooses between three views of sales: a reader who is no admin gets their own score, an admin
 * gets the team or one person of it. Scores reads the leads context, so it has to stay inside
 * LeadsData. Importing the tour module is enough to register the tour. The period is held here and
 * passed down together with its picker, so it survives a move between the team and a person.
 */
import './team-tour'
import type { PageProps } from '../../core/client-module'
import { rangeFromPreset } from '../../core/date-ranges'
import { Page } from '../../ui/page'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { useKeptState } from '../../ui/use-kept-state'
import { LeadsData, useLeads } from '../data/leads-data'
import { SheetsProvider } from '../sheets/sheets'
import { MyScore } from './my-score'
import { PersonScore } from './person-score'
import { TeamOverview } from './team-overview'

/** How selling goes: for managers the team and each person, for others their own score. */
export const TeamPage = ({ params }: PageProps) => (
  <Page width="dash">
    <LeadsData>
      <SheetsProvider>
        <Scores asked={params.who} />
      </SheetsProvider>
    </LeadsData>
  </Page>
)

function Scores({ asked }: { asked: string | undefined }) {
  const { me } = useLeads()
  const [range, setRange] = useKeptState('leads.team.period', () => rangeFromPreset('7d'))
  const [who, setWho] = useKeptState('leads.team.who', asked ?? '')
  const period = (
    <span data-tour="team-range">
      <DateRangePicker value={range} onChange={setRange} />
    </span>
  )
  // Has to come after the hooks above, which must run in the same order on each render.
  if (!me.admin) return <MyScore range={range} period={period} />

  // Looked up anew on each render: an empty or unknown id finds nobody, and the team view is shown
  // instead.
  const person = me.team.find(({ id }) => id === who)
  const show = (id: string) => {
    setWho(id)
    document.querySelector('main .quiet-scroll')?.scrollTo({ top: 0 })
  }
  // The key makes React mount a fresh PersonScore for another person, so no local state carries
  // over.
  return person ? (
    <PersonScore key={person.id} person={person} range={range} period={period} onBack={() => show('')} />
  ) : (
    <TeamOverview range={range} period={period} onOpen={show} />
  )
}
