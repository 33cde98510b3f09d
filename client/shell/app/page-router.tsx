/*
 * Draws the page that the route names, with the app context adjusted to the person as that page's
 * area sees them. PageRouter settles the person and the read-only notice, and OpenPage then loads
 * the page's code inside the Suspense boundary, so a skeleton fills the page's space while the
 * notice above it stays put.
 */
import { TriangleAlert } from 'lucide-react'
import { Suspense, use } from 'react'
import { areaLevel, userForArea } from '../../core/access'
import { AppCtx, useApp } from '../../core/app-context'
import { LiveAreas } from '../../core/page-areas'
import { PageSkeleton } from '../../ui/skeletons'
import { pageFact } from '../navigation/navigation'
import { navigation, pages, recordOf } from './registry'

/** The open page, with the person as its area sees them. */
export function PageRouter() {
  const app = useApp()
  const area = pageFact(navigation, app.route.page, 'may')?.area
  // Without a person for the area, the app's own user is kept. The context below then passes on
  // the same app object, which spares its readers a redraw.
  const person = userForArea(app.user, area) ?? app.user
  const readOnly = app.role !== 'owner' && areaLevel(app.user, area) === 'view'
  return (
    <AppCtx value={person === app.user ? app : { ...app, user: person, role: person.role }}>
      <div className="flex h-full flex-col">
        {readOnly && (
          <p
            role="note"
            className="flex items-center justify-center gap-2 bg-warn-soft px-4 py-2 text-compact text-warn"
          >
            <TriangleAlert className="size-4 shrink-0" aria-hidden="true" />
            You can look here but not change anything. An owner set this.
          </p>
        )}
        <div className="min-h-0 grow">
          <Suspense fallback={<PageSkeleton />}>
            <LiveAreas value={pageFact(navigation, app.route.page, 'areas')}>
              <OpenPage />
            </LiveAreas>
          </Suspense>
        </div>
      </div>
    </AppCtx>
  )
}

function OpenPage() {
  const { route } = useApp()
  const code = pages.load(route.page)
  if (!code) throw new Error(`No module shows ${route.page}`)
  const Component = use(code)
  // For a page with a record of its own, a changed key mounts the page anew: going from id 7 to id
  // 8 drops the state held for 7.
  return <Component key={recordOf(route)} page={route.page} params={route.params} />
}
