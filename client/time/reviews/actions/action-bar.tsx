/*
 * Lays out a list of actions as buttons, with the first as the main one. Wide screens show the
 * others beside it, while phones fold them into a menu. An action with a reason in why stays
 * visible but disabled, so the caller's order and reasons decide what is offered.
 */
import { Button } from '../../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { useIsPhone } from '../../../ui/use-media'

export interface ReviewAction {
  label: string
  run(): void
  /** why it isn't possible now */
  why?: string
}

/** The first action is the one to take; on phones the others wait in a menu. */
export function ActionBar({ actions, busy }: { actions: ReviewAction[]; busy: boolean }) {
  const isPhone = useIsPhone()
  // An empty list leaves main undefined and nothing is rendered.
  const [main, ...more] = actions
  if (!main) return null
  const mainButton = (
    <Button className="shrink" disabled={busy || Boolean(main.why)} onClick={main.run}>
      {main.label}
    </Button>
  )
  if (isPhone)
    return (
      <>
        {mainButton}
        {more.length > 0 && <MoreActions actions={more} busy={busy} />}
      </>
    )
  // There is room for one sentence beside the buttons, so the first reason found is shown in full;
  // the secondary buttons also carry their own as a tooltip.
  const why = actions.map(action => action.why).find(Boolean)
  // The others are drawn in reverse with the main button last: actions A, B, C appear as C, B, A,
  // which keeps the more important ones nearest the right end.
  return (
    <>
      {why && <p className="mr-auto self-center text-compact text-muted">{why}</p>}
      {more.toReversed().map(({ label, run, why: reason }) => (
        <Button key={label} variant="outline" title={reason} disabled={busy || Boolean(reason)} onClick={run}>
          {label}
        </Button>
      ))}
      {mainButton}
    </>
  )
}

/**
 * Each item spells out its own reason under its label.
 */
const MoreActions = ({ actions, busy }: { actions: ReviewAction[]; busy: boolean }) => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>
      <Button variant="outline" className="w-auto!" aria-label="More actions" disabled={busy}>
        More
      </Button>
    </DropdownMenuTrigger>
    <DropdownMenuContent side="top" align="end" className="w-65">
      {actions.map(({ label, run, why }) => (
        <DropdownMenuItem key={label} disabled={Boolean(why)} onSelect={run}>
          <span>
            {label}
            {why && <span className="block text-compact">{why}</span>}
          </span>
        </DropdownMenuItem>
      ))}
    </DropdownMenuContent>
  </DropdownMenu>
)
