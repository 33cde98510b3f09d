/*
 * Draws the bar above the journey builder: closing, the journey's name, who else is here, the role
 * picker, the checks, the view switch, help and saving. It keeps no state of its own. Buttons ask
 * the builder to open a panel or change the view, and the result comes back through `builder` on
 * the next render. Some tools are placed twice, in the top row and in a second row for small
 * screens, with classes deciding which copy is seen.
 */
import { CircleHelp, Settings2, Target, X } from 'lucide-react'
import { journeyChecks } from '../../../model/journeys/checks'
import type { RoleLibrary } from '../../../model/journeys/role-library'
import type { PresencePerson } from '../../../model/kernel/live'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { mergeClasses } from '../../ui/merge-classes'
import { PresenceAvatars } from '../../ui/presence'
import { Spinner } from '../../ui/spinner'
import { Tabs } from '../../ui/tabs'
import { ICON_BUTTON, TOOLBAR_BUTTON } from '../../ui/toolbar'
import { TourButton } from '../../ui/tour-button'
import { startTour } from '../../ui/tours'
import { ChecksButton } from '../checks/checks-button'
import { draftSummary } from './draft'
import { RoleTrackPicker } from './roles/role-track-picker'
import type { JourneyBuilder } from './use-journey-builder'

interface BuilderHeaderProps {
  builder: JourneyBuilder
  /**
   * May be undefined, and is passed on as such to the role picker.
   */
  library: RoleLibrary | undefined
  people: PresencePerson[]
}

/** The board has to stand there before a tour can point at it. */
const BOARD_COMES = 50

export function BuilderHeader({ builder, library, people }: BuilderHeaderProps) {
  const { go } = useApp()
  // `draft` is what is being edited, so the name, the summary and the checks follow unsaved
  // changes; `journey` serves for the id to go back to.
  const { journey, answer, draft, view, show, canDesign, isDirty, isBusy, shownTarget, role } = builder
  // Shared by the tour button and the help menu, so both leave the preview before the tour begins.
  const tour = () => {
    show({ isPreview: false })
    // The board is drawn after this handler has returned, so starting the tour right here could
    // find the preview still on the screen.
    setTimeout(startTour, BOARD_COMES)
  }
  // The paired classes have to change together. With Tailwind's usual widths, a screen of 700px
  // shows the view switch in the top row, as it is past `sm`, but the role tools in the second, as
  // it is below `md`. Save is disabled while there is nothing to save and while a save is running,
  // so a second click can't start another. The target button needs both a role and a target, as
  // its label names the two.
  return (
    <header className="shrink-0 border-line border-b px-4 pt-3 pb-3 md:px-8">
      <div className="flex items-center gap-2 lg:gap-3">
        <button
          type="button"
          aria-label="Close"
          className={ICON_BUTTON}
          onClick={() => go('training.journey', { id: journey.id })}
        >
          <X />
        </button>
        <h1 className="min-w-0 grow">
          <button
            type="button"
            data-tour="jb-journey"
            title={canDesign ? 'Rename the journey' : draft.name}
            disabled={!canDesign}
            onClick={() => show({ panel: 'name' })}
            className="hit block max-w-full rounded-sm text-left"
          >
            <span className="block truncate font-semibold text-reading">{draft.name}</span>
            <span className="num block font-normal text-compact text-muted lg:truncate">
              {draftSummary(draft, view.track, isDirty)}
            </span>
          </button>
        </h1>
        <PresenceAvatars people={people} />
        <TourButton compact className="max-lg:hidden" onClick={tour} />
        <TrackTools builder={builder} library={library} className="max-md:hidden" />
        <div className="max-lg:hidden">
          <ChecksButton
            checks={journeyChecks(draft.tasks, draft.stages, answer.courses)}
            onFix={builder.showStep}
          />
        </div>
        <ViewSwitch builder={builder} className="max-sm:hidden" />
        {role && shownTarget && (
          <button
            type="button"
            data-tour="jb-ramp"
            aria-label={`${role.t}: ${shownTarget.name}`}
            title={`${role.t}: ${shownTarget.name}`}
            className={mergeClasses(TOOLBAR_BUTTON, 'h-9 max-sm:hidden')}
            onClick={() => show({ panel: 'target' })}
          >
            <Target aria-hidden="true" />
            <span className="max-xl:hidden">{shownTarget.name}</span>
          </button>
        )}
        <HelpMenu builder={builder} onTour={tour} />
        {canDesign && (
          <Button
            data-tour="jb-save"
            aria-label="Save the journey"
            disabled={!isDirty || isBusy}
            onClick={builder.save}
          >
            {isBusy && <Spinner />}
            Save
          </Button>
        )}
      </div>
      <div className="mt-3 flex flex-wrap items-center gap-2 md:hidden">
        <TrackTools builder={builder} library={library} isWide className="min-w-0 grow" />
        <ViewSwitch builder={builder} className="sm:hidden" />
      </div>
    </header>
  )
}

/** Whose steps are shown, and that role's settings. */
function TrackTools({
  builder,
  library,
  isWide = false,
  className,
}: Pick<BuilderHeaderProps, 'builder' | 'library'> & { isWide?: boolean; className: string }) {
  // The settings button needs a chosen role and the right to design; the picker is there without
  // either. `className` is required, because it decides at which widths this copy is seen.
  const { role, canDesign, show } = builder
  return (
    <div className={mergeClasses('flex items-center gap-1', className)}>
      <RoleTrackPicker builder={builder} library={library} isWide={isWide} />
      {role && canDesign && (
        <button
          type="button"
          aria-label={`${role.t} settings`}
          title="Role settings"
          className={ICON_BUTTON}
          onClick={() => show({ panel: 'role' })}
        >
          <Settings2 />
        </button>
      )}
    </div>
  )
}

/**
 * The view holds a yes or no, `isPreview`, and the tabs want an id, so it is translated both ways:
 * true is `joiner`, false is `board`. They are announced as a group of radio buttons, since they
 * choose between two views of one journey.
 */
const ViewSwitch = ({ builder, className }: { builder: JourneyBuilder; className: string }) => (
  <div data-tour="jb-preview" className={className}>
    <Tabs
      label="Show"
      role="radiogroup"
      tabs={[
        { id: 'board', label: 'Board' },
        { id: 'joiner', label: 'As a joiner' },
      ]}
      value={builder.view.isPreview ? 'joiner' : 'board'}
      onChange={id => builder.setPreview(id === 'joiner')}
    />
  </div>
)

/**
 * Shown at all widths, unlike the tour button in the bar, which goes below `lg`: there the tour is
 * started from here. The hands-on guide is offered to those who can design, while the tour and the
 * page on how a journey runs are open to others too.
 */
const HelpMenu = ({ builder, onTour }: { builder: JourneyBuilder; onTour(): void }) => (
  <DropdownMenu>
    <DropdownMenuTrigger
      data-tour="jb-help"
      aria-label="Help and guides"
      title="Help and guides"
      className={ICON_BUTTON}
    >
      <CircleHelp />
    </DropdownMenuTrigger>
    <DropdownMenuContent align="end">
      {builder.canDesign && (
        <DropdownMenuItem onSelect={() => builder.guide.show('open')}>Hands-on guide</DropdownMenuItem>
      )}
      <DropdownMenuItem onSelect={onTour}>Tour this page</DropdownMenuItem>
      <DropdownMenuItem onSelect={() => builder.show({ panel: 'runs' })}>How a journey runs</DropdownMenuItem>
    </DropdownMenuContent>
  </DropdownMenu>
)
