import { useApp } from '../../core/app-context'
import { ChartGrid } from '../../ui/charts/report-layout'
import { Section } from '../../ui/layout'
import { PageLink } from '../../ui/page-link'
import { useDeletedDrafts } from '../deleted-drafts'
import { EligibilityList } from '../earners/eligibility-list'
import type { HomeViewProps } from './home-view'
import { MonthTiles } from './month-tiles'
import { NoSchemes } from './no-schemes'
import { PaidByMonth } from './paid-by-month'
import { SchemeList } from './scheme-list'
import { WhoEarnedWhat } from './who-earned-what'

/** What everybody earned in a month, from which schemes, and who can. */
export function IncentivesOverview({ home, month, onMonth }: HomeViewProps) {
  const { go } = useApp()
  const deleted = useDeletedDrafts()
  const schemes = home.schemes.filter(({ id }) => !deleted.has(id))
  return (
    <>
      <MonthTiles home={{ ...home, schemes }} month={month} />
      <ChartGrid className="mt-5 mb-10">
        <PaidByMonth home={home} onMonth={onMonth} />
        <WhoEarnedWhat home={home} month={month} />
      </ChartGrid>
      <Section
        title="Schemes"
        tour="inc-schemes"
        aside={
          <PageLink page="incentives.scheme" params={{ id: 'new' }}>
            New scheme
          </PageLink>
        }
      >
        {schemes.length ? (
          <SchemeList schemes={schemes} onOpen={id => go('incentives.scheme', { id })} />
        ) : (
          <NoSchemes />
        )}
      </Section>
      <Section title="Who can earn" aside={<PageLink page="incentives.people">History and details</PageLink>}>
        <EligibilityList compact />
      </Section>
    </>
  )
}
