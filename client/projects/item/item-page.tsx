/*
 * Shows one work item for reading and editing, either on a page of its own or in the panel beside
 * a list. The item comes from useItem; an error or a placeholder stands in while it or the boot
 * data isn't there. Edits of the title, the properties and the web links, as well as archiving,
 * run through one save function, while the description, the sub-items, the linked items and the
 * attachments get reload. The parts are built first as actions, main and archived, and then set
 * into one of the two layouts.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { Fragment, type ReactNode } from 'react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemChanges, ItemDetail } from '../../../model/projects/item'
import type { WorkItem } from '../../../model/projects/work'
import { useApp } from '../../core/app-context'
import { findById } from '../../core/find-by-id'
import { peekLink } from '../../core/peek-link'
import { usePresence } from '../../core/presence'
import { Button } from '../../ui/button'
import { OutsideText } from '../../ui/outside-text'
import { PresenceAvatars } from '../../ui/presence'
import { RecordTitle } from '../../ui/record-title'
import { Skeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { useProjects } from '../data/use-projects'
import { ColorSquare } from '../glyphs/color-square'
import { itemsParams } from '../lib/view-params'
import { ItemActionsBar } from './item-actions-bar'
import { ItemActivity } from './item-activity'
import { ItemAttachments } from './item-attachments'
import { ItemDescription } from './item-description'
import { ItemPropertyChips, ItemPropertyPanel } from './item-properties'
import { ItemTitleField } from './item-title-field'
import { ItemWebLinks } from './item-web-links'
import { LinkedItems } from './linked-items'
import { SubItems } from './sub-items'
import { useItem } from './use-item'

interface ItemPageProps {
  /**
   * Either the item's id or a key it was reached by, so code that needs the real id reads item.id
   * once the item is loaded.
   */
  id: string
  /** in the panel beside a list, which opens the page of an item in its own place */
  peek?: { onClose(): void; onOpenFull(id: string): void }
}

export function ItemPage({ id, peek }: ItemPageProps) {
  // The hooks stand above the early returns because React needs the same hooks in the same order
  // on each render.
  const { boot, issues } = useProjects()
  const { go, back } = useApp()
  const { item, error, reload, change, deleteItem } = useItem(id)
  // Until the item is loaded the id from the props has to do. Afterwards the item's own id names
  // the channel, so someone who came by a key and someone who came by the id end up under the same
  // name.
  const presence = usePresence(`issue:${item?.id ?? id}`)
  // Back, the error state and deleting share this way out: the panel closes, the page goes back.
  const leave = peek?.onClose ?? (() => back('projects.mywork'))

  // An error comes before the loading check, as a failed load has no item and would otherwise show
  // the placeholder for good.
  if (error)
    return (
      <div className={peek ? 'p-6' : undefined}>
        <ErrorState title="Couldn't open this item" error={error} retry={reload} />
        <p className="text-center">
          <Button variant="outline" onClick={leave}>
            Back
          </Button>
        </p>
      </div>
    )
  // The item's detail may still be loading while the list already has a short form of it. With no
  // list yet, or no match in it, Coming gets undefined and draws a grey bar for the title.
  if (!boot || !item) return <Coming item={issues && findById(issues, id)} isPeek={!!peek} />

  const save = async (changes: ItemChanges) => {
    // A falsy result means there is nothing to follow up, and archive relies on that too. The
    // address is only touched on the full page, and only if it was opened by something other than
    // the item's id: opened as OPS-12 it is replaced by the id, opened by the id it stays.
    const saved = await change(changes)
    // the address was the item's former key
    if (saved?.key && !peek && id !== item.id) go('projects.issue', { id: item.id }, { replace: true })
    return saved
  }
  const archive = async (archived: boolean) => {
    // Restoring passes false, so it saves without a message; the notice above the item going away
    // shows it worked.
    if ((await save({ archived })) && archived) toast.success('Archived.')
  }
  // Sub-items and linked items open through this. From the panel they go to the full page, not
  // into the panel.
  const open = ({ id }: Pick<WorkItem, 'id'>) => (peek ? peek.onOpenFull(id) : go('projects.issue', { id }))
  // Only staff may edit the parts that are given this flag.
  const readOnly = !boot.me.staff
  const common = { boot, item, readOnly, reload }
  // The bar's onOpenFull takes no argument, so the id of this item is bound here.
  const actions = (
    <ItemActionsBar
      boot={boot}
      item={item}
      peek={peek && { onClose: peek.onClose, onOpenFull: () => peek.onOpenFull(item.id) }}
      reload={reload}
      onArchive={archive}
      onDelete={() => deleteItem(leave)}
    />
  )
  // The chips give way to the side panel on wide screens: both switch at the xl width, so exactly
  // one of them shows on the full page. The panel beside a list has no side column and keeps its
  // chips. The description is keyed by the item's id, so moving to another item mounts it afresh
  // and no half-written text is carried over.
  const main = (
    <>
      <ItemTitleField title={item.title} readOnly={readOnly} onSave={title => void save({ title })} />
      <div className={peek ? 'mt-2' : 'mt-2 xl:hidden'}>
        <ItemPropertyChips boot={boot} item={item} onChange={save} />
      </div>
      <ItemDescription key={item.id} {...common} />
      <SubItems boot={boot} item={item} reload={reload} onOpen={open} />
      <LinkedItems {...common} onOpen={open} />
      <ItemWebLinks item={item} readOnly={readOnly} onSave={links => void save({ links })} />
      <ItemAttachments {...common} />
      <ItemActivity boot={boot} item={item} presence={presence} reload={reload} />
    </>
  )
  const archived = item.archived && (
    <p className="mb-3 flex items-center gap-2 rounded-md bg-surface px-3 py-2 text-sm">
      {peek ? 'Archived.' : "Archived. It doesn't show in lists."}
      <Button size="sm" variant="link" className="h-auto px-0" onClick={() => archive(false)}>
        Restore
      </Button>
    </p>
  )

  // The panel sets no RecordTitle, since the list is still the page that is open, and it shows no
  // avatars in its header.
  if (peek)
    return (
      <>
        <header className="sticky top-0 z-10 flex items-center gap-2 border-line border-b bg-card px-5 py-2 text-compact">
          <span className="num text-muted">{item.key}</span>
          <PeekProject boot={boot} item={item} />
          {actions}
        </header>
        <div className="px-6 pt-4 pb-8">
          {archived}
          {main}
        </div>
      </>
    )
  return (
    <>
      <RecordTitle t={`${item.key} ${item.title}`} />
      {/* what shows is a field to type in */}
      <h1 data-vexo-outside="" className="sr-only">
        {item.title}
      </h1>
      <header className="mb-3 flex min-h-9 flex-wrap items-center gap-1.5 text-compact">
        <Button size="sm" variant="ghost" className="-ml-2 px-2 max-sm:hidden" onClick={leave}>
          <ChevronLeft /> Back
        </Button>
        <Crumbs boot={boot} item={item} />
        <PresenceAvatars people={presence.people} className="ml-2" />
        {actions}
      </header>
      {archived}
      <div className="flex items-start gap-10">
        <div className="min-w-0 grow">{main}</div>
        <aside
          aria-label="Details"
          data-tour="pi-details"
          className="sticky top-6 w-[300px] shrink-0 rounded-lg border border-line p-4 max-xl:hidden"
        >
          <ItemPropertyPanel boot={boot} item={item} onChange={save} />
        </aside>
      </div>
    </>
  )
}

/** Where it belongs: its team, its project, the item it is a step of. */
function Crumbs({ boot, item }: { boot: ProjectsBoot; item: ItemDetail }) {
  const { go } = useApp()
  const team = findById(boot.teams, item.teamId)
  const project = findById(boot.projects, item.projectId)
  // The props from peekLink are spread first, so the onClick given after them is the one that
  // counts.
  const crumb = (page: string, params: Record<string, string>, text: string) => (
    <button
      type="button"
      data-vexo-outside=""
      {...peekLink(page, params)}
      onClick={() => go(page, params)}
      className="max-w-56 truncate text-muted hover:text-foreground"
    >
      {text}
    </button>
  )
  // Filters the item list to this one team, for the click on the team's name.
  const teamItems = itemsParams({ conds: [{ f: 'team', op: 'is', v: [item.teamId] }] })
  // Whatever the reader's boot data doesn't hold leaves an empty entry here. A limited team is
  // named but can't be clicked.
  const crumbs: ReactNode[] = [
    team &&
      (team.limited ? (
        <span className="text-muted">{team.name}</span>
      ) : (
        <button
          type="button"
          onClick={() => go('projects.issues', teamItems)}
          className="text-muted hover:text-foreground"
        >
          {team.name}
        </button>
      )),
    project && crumb('projects.project', { id: project.id }, project.name),
    item.parent && crumb('projects.issue', { id: item.parent.id }, `${item.parent.key} ${item.parent.title}`),
    <span key="key" className="num font-medium">
      {item.key}
    </span>,
  ]
  // Empty entries go before the places are counted, so an arrow stands between two crumbs and
  // never at the front. With a team and a key but no project or parent, two crumbs and one arrow
  // remain.
  return crumbs.filter(Boolean).map((crumb, place) => (
    <Fragment key={place}>
      {place > 0 && <ChevronRight className="size-3.5 shrink-0 text-faint" aria-hidden="true" />}
      {crumb}
    </Fragment>
  ))
}

function PeekProject({ boot, item }: { boot: ProjectsBoot; item: ItemDetail }) {
  // The item may name a project that isn't in the boot data; the header then leaves it out.
  const project = findById(boot.projects, item.projectId)
  if (!project) return null
  return (
    <span className="flex min-w-0 items-center gap-1.5 text-muted max-sm:hidden">
      <ChevronRight className="size-3.5 text-faint" aria-hidden="true" />
      <ColorSquare color={project.color} />
      <OutsideText className="truncate">{project.name}</OutsideText>
    </span>
  )
}

/** What the list knows of it shows at once. */
const Coming = ({ item, isPeek }: { item: WorkItem | undefined; isPeek: boolean }) => (
  <div aria-busy="true" className={isPeek ? 'p-6' : undefined}>
    {item ? (
      <>
        {!isPeek && <RecordTitle t={`${item.key} ${item.title}`} />}
        <p className="num text-compact text-muted">{item.key}</p>
        <h1 data-vexo-outside="" className="mt-2 font-semibold text-xl">
          {item.title}
        </h1>
      </>
    ) : (
      <Skeleton className="h-7 w-2/3" />
    )}
    <Skeleton className="mt-5 h-24 rounded-lg" />
    <Skeleton className="mt-4 h-40 rounded-lg" />
  </div>
)
