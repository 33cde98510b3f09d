/*
 * Puts one ProjectsProvider around the pages of Projects and chooses by page id what to draw. When
 * the shared data fails to load, an error with a retry takes the place of everything else.
 * Otherwise a list page gets a header with tabs, a single item or project goes without, and the
 * content follows. Header and content are given the same params and setParams, so a team chosen
 * above changes what the list below reads.
 */
import { Suspense } from 'react'
import type { ProjectsBoot } from '../../model/projects/boot'
import type { ViewState } from '../../model/projects/view'
import { plural } from '../../model/words'
import type { PageProps } from '../core/client-module'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { SectionSkeleton } from '../ui/skeletons'
import { ErrorState } from '../ui/states'
import { ProjectsProvider } from './data/projects-provider'
import { useProjects } from './data/use-projects'
import { singleTeam } from './lib/single-team'
import { paramsFromView, viewFromParams } from './lib/view-params'
import { type Params, usePageParams } from './page-params'
import { pageText } from './page-texts'
import { type ProjectsPageProps, pageContent } from './pages'
import { ProjectsTabs } from './projects-tabs'
import { TeamButtons } from './team-buttons'
import './tours'

/** Every page of Projects; they share what was read while somebody moves among them. */
export const ProjectsModule = (props: PageProps) => (
  <ProjectsProvider>
    <ProjectsRouter {...props} />
  </ProjectsProvider>
)

function ProjectsRouter({ page, params: given }: PageProps) {
  const { error, reload } = useProjects()
  // Stands before the error return because a hook may not be skipped between renders.
  const own = usePageParams(page, given)
  if (error)
    return (
      <Page>
        <PageHeader title="Projects" />
        <ErrorState title="Projects didn't load" error={error} retry={reload} />
      </Page>
    )
  // For a single item or project the id becomes the key of the content, so going from one to
  // another mounts it anew and carries no local state over. A list is keyed by its page and keeps
  // its state while its params change.
  const isRecord = page === 'projects.issue' || page === 'projects.project'
  return (
    <Page width="dash">
      {!isRecord && <ListHeader page={page} {...own} />}
      <PageContent key={isRecord ? own.params.id : page} page={page} {...own} />
    </Page>
  )
}

function ListHeader({ page, params, setParams }: ProjectsPageProps & { page: string }) {
  const { boot } = useProjects()
  // Only the items page has a view, and only once boot is there. Without one the header keeps the
  // plain page text and the team buttons stay away.
  const view = boot && page === 'projects.issues' ? viewFromParams(boot, params) : undefined
  return (
    <>
      <PageHeader {...pageText(page)} {...(boot && view && itemsText(boot, view, params))} />
      <ProjectsTabs page={page} onClear={() => setParams()}>
        {boot && view && (
          <TeamButtons boot={boot} view={view} onChange={next => setParams(paramsFromView(next))} />
        )}
      </ProjectsTabs>
    </>
  )
}

/** What a list of items is called while it shows one team or a saved view. */
function itemsText(boot: ProjectsBoot, view: ViewState, params: Params) {
  // One team goes before a saved view: when both apply, the title and description are the team's.
  const team = singleTeam(boot, view)
  if (team) {
    const { name, key, about, members } = team
    const people = plural(members.length, 'person', 'people')
    return { title: name, desc: about || `${people} · items numbered ${key}-1, ${key}-2…` }
  }
  // An id that no saved view has gives undefined, which adds nothing when spread over the page
  // text.
  const saved = boot.views.find(({ id }) => id === params.view)
  return saved && { desc: `Saved view: ${saved.name}` }
}

function PageContent({ page, ...props }: ProjectsPageProps & { page: string }) {
  const { boot } = useProjects()
  const Content = pageContent(page)
  const placeholder = <SectionSkeleton rows={7} />
  // A page id without content shows the same skeleton as data that is still on its way, and so
  // does content that suspends below.
  if (!boot || !Content) return placeholder
  return (
    <Suspense fallback={placeholder}>
      <Content {...props} />
    </Suspense>
  )
}
