import { normText, plural } from '../../../model/words'
import { errorString } from '../../core/error-texts'
import { useAreaRefresh } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Avatar } from '../../ui/avatar'
import { Input } from '../../ui/input'
import { Card, Row } from '../../ui/layout'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { SectionSkeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { ToolbarRow } from '../../ui/toolbar'
import { useKeptState } from '../../ui/use-kept-state'

/** Everybody who works here, found by name, title or address. */
export function DirectoryPage() {
  const [search, setSearch] = useKeptState('people.dir.q', '')
  const { data: people, error, reload } = useLoaded(() => rpc('people.dir'))
  useAreaRefresh(reload)
  const found = people?.filter(person =>
    [person.name, person.jobTitle, person.email ?? ''].some(text =>
      normText(text).includes(normText(search)),
    ),
  )
  return (
    <Page width="full">
      <PageHeader title="Directory" desc={people && plural(people.length, 'person', 'people')} />
      <ToolbarRow>
        <Input
          type="search"
          aria-label="Search people"
          placeholder="Search people"
          className="sm:w-72"
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
      </ToolbarRow>
      <div className="mt-4">
        {!people && Boolean(error) && <ErrorState error={errorString(error)} retry={reload} />}
        {!people && !error && <SectionSkeleton rows={8} />}
        {found?.length === 0 && (
          <EmptyState title="Nobody matches" body="Try another name, title or address." />
        )}
        {Boolean(found?.length) && (
          <Card>
            {found?.map(({ id, name, jobTitle, email }) => (
              <Row key={id}>
                <Avatar id={id} name={name} />
                <span className="min-w-0 grow">
                  <span className="block truncate font-medium">{name}</span>
                  <span className="block truncate text-compact text-muted">{jobTitle}</span>
                </span>
                <span className="truncate text-muted max-sm:hidden">{email}</span>
              </Row>
            ))}
          </Card>
        )}
      </div>
    </Page>
  )
}
