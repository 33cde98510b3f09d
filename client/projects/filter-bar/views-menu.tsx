/*
 * Lists the saved views in a popover, opens, renames and removes them, and starts saving the
 * current one. Opening turns the stored filter into a ViewState and passes it with the id to
 * onOpenView; closing calls onOpenView with nothing. Renaming and removing wait for the server and
 * then reload the projects data that the list is drawn from. The save dialog is rendered beside
 * the popover and not in it, so it stays when the popover closes.
 */
import { Bookmark, PenLine, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ViewState, WorkView } from '../../../model/projects/view'
import { errorOr } from '../../core/error-texts'
import { findById } from '../../core/find-by-id'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { CommandGroup, CommandSeparator } from '../../ui/command'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { useProjects } from '../data/use-projects'
import { viewFromSaved } from '../lib/saved-view'
import { sameView } from '../lib/view-params'
import { matching } from '../pickers/matching'
import { PickMenu, PickRow } from '../pickers/pick-menu'
import { SaveViewDialog } from './save-view-dialog'

interface ViewsMenuProps {
  boot: ProjectsBoot
  view: ViewState
  viewId: string
  /** without a view it closes the open one */
  onOpenView(id?: string, view?: ViewState): void
}

/** The views that people saved, and what saves this one. */
export function ViewsMenu({ boot, view, viewId, onOpenView }: ViewsMenuProps) {
  // Separate from saving, which has three cases: undefined shows no dialog, null opens it for a
  // new view, and a view opens it to save changes to that one. That is why the dialog is checked
  // against undefined and not for being truthy.
  const [open, setOpen] = useState(false)
  /** the view to save changes to; null for a new one */
  const [saving, setSaving] = useState<WorkView | null>()
  // Without a match no view counts as open: the button reads Views, and the rows for saving
  // changes and closing are left out.
  const current = findById(boot.views, viewId)
  // The stored filter is first turned into a ViewState, so that like is compared with like. The
  // result drives the dot on the button and whether changes can be saved.
  const isChanged = !!current && !sameView(viewFromSaved(boot, current.filter), view)
  // Wraps a row's action so that the popover closes before the action runs.
  const closing = (act: () => void) => () => {
    setOpen(false)
    act()
  }
  // Saving changes is offered only for one's own view that differs from its stored filter; anyone
  // else's can be saved as a new one. After saving, onOpenView gets the view as it is on screen,
  // so the filters stay and only the open id changes.
  return (
    <>
      <Popover open={open} onOpenChange={setOpen}>
        <PopoverTrigger asChild>
          <Button variant="outline" size="sm" aria-label={current ? `View: ${current.name}` : 'Views'}>
            <Bookmark />
            <span className="max-w-40 truncate max-sm:hidden">{current?.name ?? 'Views'}</span>
            {isChanged && <span title="Changed since saved" className="size-1.5 rounded-full bg-violet" />}
          </Button>
        </PopoverTrigger>
        <PopoverContent align="end" aria-label="Views" className="w-[280px] p-0">
          <ViewList boot={boot} viewId={viewId} onOpenView={onOpenView} onClose={() => setOpen(false)}>
            {boot.views.length > 0 && <CommandSeparator alwaysRender className="my-1" />}
            {current?.mine && isChanged && (
              <PickRow id="save" onPick={closing(() => setSaving(current))}>
                Save changes to “{current.name}”
              </PickRow>
            )}
            <PickRow id="new" onPick={closing(() => setSaving(null))}>
              Save as a new view…
            </PickRow>
            {current && (
              <PickRow id="close" onPick={closing(() => onOpenView())}>
                Close this view
              </PickRow>
            )}
          </ViewList>
        </PopoverContent>
      </Popover>
      {saving !== undefined && (
        <SaveViewDialog
          boot={boot}
          view={view}
          saved={saving ?? undefined}
          onClose={() => setSaving(undefined)}
          onSaved={id => onOpenView(id, view)}
        />
      )}
    </>
  )
}

/**
 * The search field appears with more views than this, so from the fifth on.
 */
const MANY = 4

function ViewList({
  boot,
  viewId,
  onOpenView,
  onClose,
  children,
}: Omit<ViewsMenuProps, 'view'> & { onClose(): void; children: React.ReactNode }) {
  const [text, setText] = useState('')
  const { rename, remove } = useViewChanges(viewId, onOpenView)
  const found = matching(boot.views, text, ({ name }) => name)
  // A view of one's own that is shared is listed under the shared ones only, so no view shows
  // twice. The keys are the headings, in the order shown.
  const groups = {
    Mine: found.filter(({ mine, shared }) => mine && !shared),
    'Shared with everyone': found.filter(({ shared }) => shared),
  }
  // Renaming is offered on one's own views only, while removing is also open to someone with the
  // owner flag. A group without matches loses its heading too.
  return (
    <PickMenu
      placeholder="Find a view…"
      searches={boot.views.length > MANY}
      empty="No view by that name."
      text={text}
      onText={setText}
    >
      {!boot.views.length && (
        <p className="p-2 text-muted text-xs">
          Save the filters you use often, like “My urgent work” or “Waiting on customers”, and open them in
          one click.
        </p>
      )}
      {Object.entries(groups).map(
        ([heading, views]) =>
          views.length > 0 && (
            <CommandGroup key={heading} heading={heading} className="px-0">
              {views.map(saved => (
                <PickRow
                  key={saved.id}
                  id={saved.id}
                  icon={<Bookmark className={saved.id === viewId ? 'fill-violet text-violet!' : ''} />}
                  onPick={() => {
                    // The popover closes first, since opening a view replaces what the list shows.
                    onClose()
                    onOpenView(saved.id, viewFromSaved(boot, saved.filter))
                  }}
                  aside={
                    (saved.mine || boot.me.owner) && (
                      <span className="flex gap-0.5">
                        {saved.mine && (
                          <SmallButton
                            icon={PenLine}
                            label={`Rename ${saved.name}`}
                            onClick={() => rename(saved)}
                          />
                        )}
                        <SmallButton
                          icon={Trash2}
                          label={`Remove ${saved.name}`}
                          onClick={() => remove(saved)}
                        />
                      </span>
                    )
                  }
                >
                  {saved.name}
                </PickRow>
              ))}
            </CommandGroup>
          ),
      )}
      {children}
    </PickMenu>
  )
}

interface SmallButtonProps {
  /**
   * Typed after one of the icons, which stands for the shape that the others share.
   */
  icon: typeof PenLine
  label: string
  onClick(): void
}

/** Shows with its row's highlight. */
const SmallButton = ({ icon: Icon, label, onClick }: SmallButtonProps) => (
  <button
    type="button"
    aria-label={label}
    title={label}
    onClick={event => {
      // Without this the click would also reach the row and open the view that is being renamed or
      // removed.
      event.stopPropagation()
      onClick()
    }}
    // its row would open that view
    onKeyDown={event => event.key === 'Enter' && event.stopPropagation()}
    className="grid size-6 place-items-center rounded-sm opacity-0 hover:bg-line focus-visible:opacity-100 coarse:opacity-100 in-data-[selected=true]:opacity-100"
  >
    <Icon className="size-3.5!" aria-hidden="true" />
  </button>
)

/**
 * Takes the open view's id and onOpenView, as removing the open view must also close it.
 */
function useViewChanges(viewId: string, onOpenView: ViewsMenuProps['onOpenView']) {
  const { reload } = useProjects()

  async function rename({ id, name, shared, filter }: WorkView) {
    // prompt gives null when cancelled, which the optional call turns into undefined.
    const next = prompt('New name for this view', name)?.trim()
    // Cancelled, blank and unchanged names end here without a request; spaces around the old name
    // count as unchanged, as they are trimmed first.
    if (!next || next === name) return
    try {
      // Sends the stored filter and sharing along unchanged, so only the name differs. Changes on
      // screen that weren't saved aren't saved by a rename.
      await rpc('projects.view.save', { id, name: next, shared, filter })
      await reload()
    } catch (error) {
      toast.error(errorOr(error, 'Not saved.'))
    }
  }

  async function remove({ id }: WorkView) {
    try {
      await rpc('projects.view.delete', id)
      await reload()
      // Reached only once the removal and the reload succeeded; after a failure the view stays
      // open.
      if (id === viewId) onOpenView()
      toast.success('View removed.')
    } catch (error) {
      toast.error(errorOr(error, "Couldn't remove it."))
    }
  }

  return { rename, remove }
}
