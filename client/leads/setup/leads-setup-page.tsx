/*
 * Shows the setup of Leads to those who run sales, either as a summary of its parts or as the
 * screen of one part, and a plain notice to others. The setup is loaded once here and handed down.
 * Each part reports its save through one function, which stores the new setup, outdates the cache
 * and usually returns to the list. A link may open a part directly through the sec parameter, and
 * that changes what Back does.
 */
import { type ComponentType, useState } from 'react'
import { toast } from 'sonner'
import { SETUP_PARTS, type SetupPart } from '../../../model/leads/setup'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { sessionCacheOutdate } from '../../core/session-cache'
import { useLoaded } from '../../core/use-loaded'
import { useBackLayer } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { hasUnsavedChanges, mayLeave } from '../../ui/leave-guard'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { usePickedAgain } from '../../ui/use-picked-again'
import { RUNS_SALES } from '../needs'
import { AlertsSetup } from './alerts-setup'
import { CallRulesSetup } from './call-rules-setup'
import { CompanySetup } from './company-setup'
import { JourneySetup } from './journey-setup'
import { MessagesSetup } from './messages-setup'
import type { PartProps } from './part-props'
import { ReasonsSetup } from './reasons-setup'
import { SalesSetup } from './sales-setup'
import { SetupScreen } from './setup-screen'
import { SetupSummary } from './setup-summary'
import { SourcesSetup } from './sources-setup'
import { TeamSetup } from './team-setup'
import './tour'

/**
 * Typed as a Record over SetupPart, so a part added to the model won't compile until it has a
 * screen here.
 */
const SCREENS: Record<SetupPart, ComponentType<PartProps>> = {
  ...{ company: CompanySetup, sales: SalesSetup, journey: JourneySetup, sources: SourcesSetup },
  ...{ messages: MessagesSetup, team: TeamSetup, rules: CallRulesSetup, reasons: ReasonsSetup },
  alerts: AlertsSetup,
}
const HEAD = { title: 'Setup', desc: 'How Leads works for your team. Saves apply to everyone.' }

/**
 * Looks at own keys only, so an inherited name such as "toString" in a link isn't taken for a
 * part.
 */
const isPart = (id = ''): id is SetupPart => Object.hasOwn(SETUP_PARTS, id)

export function LeadsSetupPage({ params }: PageProps) {
  const { go, user } = useApp()
  // Setup is a component of its own so that its loading starts only after this check has passed.
  if (RUNS_SALES(user)) return <Setup params={params} />
  return (
    <SetupScreen {...HEAD}>
      <EmptyState
        title="Only managers can change the setup"
        body="Setup decides the journey, call rules and who can do what. Ask your manager if something needs to change."
        action={
          <Button variant="outline" onClick={() => go('leads.today')}>
            Back to Today
          </Button>
        }
      />
    </SetupScreen>
  )
}

/** The parts of the setup, and the one that is open. */
function Setup({ params }: Pick<PageProps, 'params'>) {
  // An unknown sec counts as none and leads to the list.
  const asked = isPart(params.sec) ? params.sec : undefined
  // what somebody is filling in stays as it is, whoever else saves meanwhile
  const { data, setData, error, reload } = useLoaded(() => rpc('legacy:apiSetupGet'), [], { live: false })
  const [part, setPart] = useState(asked)
  // Back from a part that a link opened leads to where the link was
  const [isLinked, setLinked] = useState(asked !== undefined)
  // The link mark goes too, so a part opened from the list afterwards gets its own layer for Back.
  const close = () => {
    setPart(undefined)
    setLinked(false)
  }
  useBackLayer(part !== undefined && !isLinked, close, hasUnsavedChanges)
  usePickedAgain(params, part !== asked, () => {
    setPart(asked)
    setLinked(asked !== undefined)
  })
  if (!data)
    return (
      <SetupScreen {...HEAD}>
        <NotLoaded
          title="Setup didn't load"
          label="Loading the setup"
          rows={6}
          error={error}
          retry={reload}
        />
      </SetupScreen>
    )

  // The data is replaced before the part closes, so the list shows what was just saved without
  // loading again.
  const take: PartProps['onSaved'] = (setup, told, stays) => {
    setData(setup)
    toast.success(told)
    // what the other pages of Leads go by
    sessionCacheOutdate('leads.boot')
    if (!stays) close()
  }
  if (!part)
    return (
      <SetupScreen {...HEAD}>
        <SetupSummary setup={data} onOpen={setPart} onFinished={setup => take(setup, 'Setup finished.')} />
      </SetupScreen>
    )
  const Screen = SCREENS[part]
  // The question is put only when something is unsaved, and a no leaves the part open.
  const goBack = async () => {
    if (!hasUnsavedChanges() || (await mayLeave())) close()
  }
  return (
    <Screen
      setup={data}
      head={{ ...SETUP_PARTS[part], back: { to: HEAD.title, go: goBack } }}
      onSaved={take}
    />
  )
}
