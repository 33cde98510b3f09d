/*
 * Shows the role library in a side sheet, as a list or as the detail of one entry. Which of them
 * is seen depends on view.found.open: empty for the list, a role's id or ESSENTIALS for a detail.
 * The content is keyed by that value, so each switch mounts a new element and its ref scrolls to
 * the top. Closing clears the open entry but keeps the search and family.
 */
import { ArrowLeft, Check } from 'lucide-react'
import type { LibraryRole, RoleLibrary } from '../../../../model/journeys/role-library'
import { Button } from '../../../ui/button'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { ICON_BUTTON } from '../../../ui/toolbar'
import type { JourneyBuilder } from '../use-journey-builder'
import { EssentialsDetail, LibraryRoleDetail } from './library-detail'
import { ESSENTIALS, LibraryList } from './library-list'

interface RoleLibrarySheetProps {
  builder: JourneyBuilder
  library: RoleLibrary | undefined
}

/** Roles with the steps that their trade needs; one that is opened takes the place of the list. */
export function RoleLibrarySheet({ builder, library }: RoleLibrarySheetProps) {
  const { view, show } = builder
  const open = (id: string) => show({ found: { ...view.found, open: id } })
  // An id that the library doesn't have finds no role, and the sheet then falls back to the list
  // instead of an empty detail.
  const role = library?.roles.find(({ id }) => id === view.found.open)
  const isEssentials = view.found.open === ESSENTIALS
  // Testing library first also lets TypeScript treat it as loaded wherever isDetail is true, which
  // the title relies on when it reads library.essentials.
  const isDetail = library && (role || isEssentials)
  return (
    <PanelSheet
      open={view.panel === 'library'}
      onClose={() => show({ panel: '', found: { ...view.found, open: '' } })}
      guard={false}
      title={isDetail ? (role?.t ?? library.essentials.t) : 'Role library'}
      desc={
        isDetail
          ? undefined
          : "Researched joining steps per role. Adding copies them in; then they're yours to edit."
      }
      head={
        isDetail && (
          <button
            type="button"
            aria-label="Back to the library"
            className={`${ICON_BUTTON} -mt-1 -ml-2`}
            onClick={() => open('')}
          >
            <ArrowLeft />
          </button>
        )
      }
      footer={isDetail && <DetailFooter role={role} builder={builder} onBack={() => open('')} />}
    >
      {!library && (
        <p className="py-8 text-center text-muted text-sm">The library didn't load. Close and try again.</p>
      )}
      <div key={view.found.open} ref={fromTheTop}>
        {library && !isDetail && <LibraryList library={library} builder={builder} onOpen={open} />}
        {role && <LibraryRoleDetail role={role} />}
        {library && isEssentials && <EssentialsDetail steps={library.essentials.steps} />}
      </div>
    </PanelSheet>
  )
}

/** However far the list was scrolled. */
const fromTheTop = (content: HTMLElement | null) => content?.scrollIntoView()

function DetailFooter({
  role,
  builder: { draft, isBusy, addLibraryRole },
  onBack,
}: {
  role: LibraryRole | undefined
  builder: JourneyBuilder
  onBack(): void
}) {
  // Stays undefined for the essentials, which come without a role; their footer therefore keeps
  // the Add button, which sends ESSENTIALS in place of a role id. While the builder is busy the
  // button is disabled, so a second click can't add the same role twice.
  const isHere = role && draft.roles.some(({ from }) => from === role.id)
  return (
    <div className="flex items-center justify-between gap-3">
      <Button variant="ghost" onClick={onBack}>
        Back
      </Button>
      {isHere ? (
        <span className="flex items-center gap-1.5 text-good text-sm">
          <Check aria-hidden="true" className="size-4" />
          Already in this journey
        </span>
      ) : (
        <Button disabled={isBusy} onClick={() => addLibraryRole(role?.id ?? ESSENTIALS)}>
          {isBusy ? 'Adding…' : `Add ${role?.t ?? 'for everyone'}`}
        </Button>
      )}
    </div>
  )
}
