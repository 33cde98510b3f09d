/*
 * Picks the page to draw under a dialog, and draws it. usePageBeneath settles on a name from the
 * dialog's params, PageBeneath finds the component for that name through pageOf, and the map
 * between them keeps what was found. The page is drawn with its module's areas, so it hears of the
 * changes that concern them.
 */
import { type ComponentType, lazy, Suspense } from 'react'
import { useApp } from './app-context'
import type { PageProps } from './client-module'
import { areasOf } from './lazy-parts'
import { LiveAreas } from './page-areas'
import { allModules } from './registered-modules'

/** What lies under a dialog with an address of its own: the page of its module that it was opened from, else My work. */
export function usePageBeneath({ page, params: { back = '' } }: PageProps) {
  const { allows } = useApp()
  const [module] = page.split('.')
  // Only another page of the same module will do: under `time.entry`, `time.approvals` passes,
  // while `chat.list` and a bare `time` don't.
  if (back !== page && new RegExp(`^${module}(\\.[a-z]+)+$`).test(back)) return back
  return allows('projects.mywork') ? 'projects.mywork' : 'home'
}

/**
 * A lazy component made anew at each render would mount and load again, so one is kept per page; a
 * page that wasn't found is kept too, as undefined.
 */
const drawn = new Map<string, ReturnType<typeof pageOf>>()

export function PageBeneath({ page }: { page: string }) {
  if (!drawn.has(page)) drawn.set(page, pageOf(page))
  const found = drawn.get(page)
  if (!found) return null
  return (
    <LiveAreas value={found.areas}>
      <Suspense>
        <found.Page page={page} params={{}} />
      </Suspense>
    </LiveAreas>
  )
}

function pageOf(page: string) {
  const [first = ''] = page.split('.')
  // The whole name is sought in every module before its first part is: `time.entry`, then `time`.
  for (const key of [page, first])
    for (const module of allModules()) {
      const load = module.pages[key]?.load
      if (load)
        return {
          areas: areasOf(module),
          Page: lazy(() => load().then((Page: ComponentType<PageProps>) => ({ default: Page }))),
        }
    }
  return undefined
}
