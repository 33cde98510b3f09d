import './packs-tour'
import { useState } from 'react'
import { groupBy } from '../../model/group-by'
import type { IndustryPack, IndustryPackList } from '../../model/packs/pack'
import { StaggerList } from '../ui/motion'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { SearchField } from '../ui/search-field'
import { Skeleton } from '../ui/skeletons'
import { EmptyState, ErrorState } from '../ui/states'
import { PackCard } from './pack-card'
import { PackSheet } from './pack-sheet'
import { usePacks } from './use-packs'

const GRID = 'grid grid-cols-1 gap-3 sm:grid-cols-2 lg:grid-cols-3'

/** Ready-made setups, one for each trade. */
export function PacksPage() {
  const { data, err, reload } = usePacks()
  const [search, setSearch] = useState('')
  const [opened, setOpened] = useState<string>()
  return (
    <Page>
      <PageHeader
        title="Industry packs"
        desc="Ready-made setups for your industry, added in one go."
        info="Each pack adds the licences and filings it needs, how it sells, and how it brings people in. Change anything after."
      />
      {data && data.packs.length > 0 && (
        <SearchField
          tour="packs-search"
          className="max-w-95"
          label="Search industries"
          placeholder="Search: pharmacy, garments, coaching…"
          value={search}
          onChange={setSearch}
        />
      )}
      {!data && err && <ErrorState title="Industry packs didn't load" error={err} retry={reload} />}
      {!data && !err && <LoadingCards />}
      {data && <PackGroups list={data} search={search} onOpen={setOpened} />}
      <PackSheet
        id={opened}
        isAdded={Boolean(opened && data?.chosen.includes(opened))}
        onChanged={reload}
        onClose={() => setOpened(undefined)}
      />
    </Page>
  )
}

const LoadingCards = () => (
  <div role="status" aria-busy="true" aria-label="Loading industry packs" className={GRID}>
    {Array.from({ length: 6 }, (_, place) => (
      <Skeleton key={place} className="h-38 rounded-lg" />
    ))}
  </div>
)

interface PackGroupsProps {
  list: IndustryPackList
  search: string
  onOpen(pack: string): void
}

function PackGroups({ list: { packs, chosen }, search, onOpen }: PackGroupsProps) {
  if (!packs.length)
    return (
      <EmptyState
        title="Industry packs are on their way"
        body="We're finishing the research for each industry. Until then, Compliance asks a few questions about your company and sets up the basics."
      />
    )
  const found = packs.filter(pack => isFound(pack, search))
  const firstAdded = found.find(({ id }) => chosen.includes(id))
  if (!found.length)
    return (
      <div className="mt-6">
        <EmptyState title="No industry matches" body="Try a broader word, like 'shop' or 'factory'." />
      </div>
    )
  return [...groupBy(found, ({ group }) => group)].map(([group, those]) => (
    <section key={group} className="mt-7">
      <h2 className="mb-3 font-medium text-compact text-muted">{group}</h2>
      <StaggerList key={search} className={GRID}>
        {those.map(pack => (
          <PackCard
            key={pack.id}
            pack={pack}
            isAdded={chosen.includes(pack.id)}
            tour={pack === firstAdded ? 'packs-added' : pack === found[0] ? 'packs-card' : undefined}
            onClick={() => onOpen(pack.id)}
          />
        ))}
      </StaggerList>
    </section>
  ))
}

const isFound = ({ name, segments, blurb }: IndustryPack, search: string) =>
  [name, segments.join(' '), blurb].join(' ').toLowerCase().includes(search.toLowerCase())
