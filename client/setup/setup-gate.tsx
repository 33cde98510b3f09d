import { Sparkles } from 'lucide-react'
import { lazy, type ReactNode, Suspense, use, useState } from 'react'
import { isLeftForLater, type OnboardState, type SetupModule } from '../../model/setup/setup'
import { plural } from '../../model/words'
import { LiveAreas } from '../core/page-areas'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { Button } from '../ui/button'
import { PageSkeleton } from '../ui/skeletons'

const SetupFlow = lazy(() => import('./flow/setup-flow').then(({ SetupFlow }) => ({ default: SetupFlow })))

const HEARS_OF_SETUP = ['setup']
/** Papers are read and sorted for a while after they were dropped in. */
const HEARS_OF_PAPERS = ['setup', 'documents']

/** Stands before the pages of Money, Compliance and Documents until a company has answered what they need. */
export function SetupGate({ page, children }: { page: string; children?: ReactNode }) {
  const areas = use(LiveAreas)
  const module = page.split('.')[0] as SetupModule
  return (
    <LiveAreas value={module === 'documents' ? HEARS_OF_PAPERS : HEARS_OF_SETUP}>
      <Gate module={module} page={page}>
        <LiveAreas value={areas}>{children}</LiveAreas>
      </Gate>
    </LiveAreas>
  )
}

function Gate({ module, page, children }: { module: SetupModule; page: string; children: ReactNode }) {
  const {
    data: state,
    isRemembered,
    setData,
    error,
  } = useLoaded(() => rpc('onboard.get'), [], { seenAs: 'setup', persist: true })
  /** it stays after its last answer, to say so, and comes back to what was left for later, until somebody goes elsewhere */
  const [heldOn, setHeldOn] = useState('')
  const isOpen = state?.sections[module].open
  // what was closed the last time may have been opened since, on another device or by somebody else
  if (!state || (isRemembered && !isOpen)) return error ? children : <PageSkeleton label="Opening" />
  if (!isOpen || heldOn === page)
    return (
      <Suspense fallback={<PageSkeleton label="Opening setup" />}>
        <SetupFlow
          module={module}
          state={state}
          onState={setData}
          onShown={() => setHeldOn(page)}
          onEnter={() => setHeldOn('')}
        />
      </Suspense>
    )
  const left = leftForLater(state, module)
  return (
    <div className="flex h-full flex-col">
      {left > 0 && (
        <div className="flex flex-wrap items-center justify-center gap-x-3 gap-y-1 border-line border-b bg-violet-soft px-4 py-1.5 text-compact text-violet-ink">
          <span className="flex items-center gap-2">
            <Sparkles className="size-4 shrink-0" aria-hidden="true" />
            Finish setting up: {plural(left, 'thing')} left for later.
          </span>
          <Button size="sm" variant="outline" onClick={() => setHeldOn(page)}>
            Continue setup
          </Button>
        </div>
      )}
      <div className="min-h-0 grow">{children}</div>
    </div>
  )
}

/** What the reader could go on with. */
function leftForLater({ sections, can }: OnboardState, module: SetupModule) {
  const { why, steps } = sections[module]
  if (why === 'in_use' || !can.answer.includes(module)) return 0
  return [...sections.basics.steps, ...steps].filter(isLeftForLater).length
}
