/*
 * Shows filtered items as a list or a board and joins everything that acts on them: pointer
 * handlers, list keys, the bulk bar, the command menu and the peek panel. Items are grouped first,
 * and the groups that aren't folded are flattened into one order, which steps and runs of picked
 * items go by. The picked state, with its focused item, is shared by keys, mouse and menus, so
 * each of them writes a new state through setPicked. Menus and the archive key ask targetsOf which
 * items they are for.
 */
import { type ReactNode, type RefObject, useCallback, useEffect, useMemo, useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, ViewState } from '../../../model/projects/view'
import { OPEN_CATEGORIES, type WorkItem } from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'
import { BulkBar } from '../actions/bulk-bar'
import { ItemCommandMenu, type MenuKind } from '../actions/item-command-menu'
import { useItemActions } from '../actions/use-item-actions'
import type { FilterBarHandle } from '../filter-bar/filter-bar'
import { PointPopover } from '../glyphs/point-popover'
import { PeekPanel } from '../item/peek-panel'
import { copyText } from '../lib/copy-text'
import { groupItems, type ItemGroup } from '../lib/group-items'
import type { ItemDefaults } from '../quick-add/item-defaults'
import { ItemsBoard } from './items-board'
import { ItemsList } from './items-list'
import { move, NOTHING_PICKED, pick, stillPicked, targetsOf } from './picked-items'
import { ShortcutsSheet } from './shortcuts-sheet'
import { type OpenMenu, useItemHandlers } from './use-item-handlers'
import { useListKeys } from './use-list-keys'

interface ItemsViewProps {
  boot: ProjectsBoot
  /** filtered already */
  list: WorkItem[]
  view: ViewState
  /** conditions of the page, which nobody can take away */
  fixed?: FilterCond[]
  defaults: ItemDefaults
  onOpen(item: WorkItem): void
  empty?: ReactNode
  /** whether the list hears its keys */
  keys?: boolean
  bar?: RefObject<FilterBarHandle | null>
  /** puts the cursor where new items are written */
  onNew?(): void
}

/** Items as a list or a board, with all that can be done there by mouse, finger and keys. */
export function ItemsView({
  boot,
  list,
  view,
  fixed = NO_CONDS,
  defaults,
  onOpen,
  empty = <p className="py-10 text-center text-muted text-sm">Nothing matches.</p>,
  keys = false,
  bar,
  onNew,
}: ItemsViewProps) {
  const actions = useItemActions(boot)
  const isBoard = view.display.layout === 'board'
  const isFiltered = view.conds.length > 0 || view.q !== ''
  // Groups without items are dropped only under a filter; with none set they stay, so a board
  // keeps its empty columns.
  const groups = useMemo(
    () => groupItems(boot, list, view, fixed).filter(({ items }) => items.length || !isFiltered),
    [boot, list, view, fixed, isFiltered],
  )
  const { isFolded, fold } = useFolding(groups, isFiltered)
  // Items of folded groups are left out, so the keys step over them and a run doesn't pick what
  // can't be seen. The board has no folding and takes all.
  const order = useMemo(
    () => groups.filter(group => isBoard || !isFolded(group)).flatMap(({ items }) => items),
    [groups, isBoard, isFolded],
  )
  const [picked, setPicked] = usePicked(list)
  const [menu, setMenu] = useState<OpenMenu>()
  const [peek, setPeek] = useState('')
  const [help, setHelp] = useState(false)

  const handlers = useItemHandlers({ order, picked, setPicked, setMenu, setPeek, onOpen })
  // The focused item may have left the list. Then nothing is found here, and Enter and x have no
  // action.
  const focused = picked.focused ? findById(list, picked.focused) : undefined

  const step = (by: 1 | -1, run = false) => {
    const next = move(picked, order, by, run)
    setPicked(next)
    if (!next.focused) return
    // With the panel open, a step changes what it shows and leaves the browser's focus where it
    // is.
    if (peek) setPeek(next.focused)
    else takeFocus(next.focused)
  }
  const openMenu = (kind: MenuKind) => {
    const ids = targetsOf(picked)
    // The targets are fixed when the menu opens. With a and b picked but the focus on d, ids is
    // ['d'] and the menu stands beside d.
    if (ids.length) setMenu({ kind, ids, at: placeBeside(picked.focused ?? ids[0] ?? '', isBoard) })
  }
  // For others this is undefined, and spreading that adds no keys: a, p, l, d, m, c and the
  // archive key then have no action.
  const staff = boot.me.staff ? STAFF_KEYS : undefined
  useListKeys(keys, {
    ...both(['j', 'ArrowDown'], () => step(1)),
    ...both(['k', 'ArrowUp'], () => step(-1)),
    ...both(['shift+j', 'shift+ArrowDown'], () => step(1, true)),
    ...both(['shift+k', 'shift+ArrowUp'], () => step(-1, true)),
    Enter: focused && (() => onOpen(focused)),
    ' ': peek ? () => setPeek('') : focused && (() => setPeek(focused.id)),
    x: focused && (() => setPicked(pick(picked, order, focused.id, false))),
    // One thing per press: first the panel closes, then the picked items are let go with the focus
    // kept, and last the focus and the anchor go too.
    Escape() {
      if (peek) setPeek('')
      else setPicked(picked.ids.size ? { ...picked, ids: new Set() } : NOTHING_PICKED)
    },
    s: () => openMenu('status'),
    ...(staff && Object.fromEntries(Object.entries(staff).map(([key, kind]) => [key, () => openMenu(kind)]))),
    ...(staff && { 'mod+Backspace': () => void archive(), c: onNew }),
    'mod+.': focused && (() => void copyText(focused.key, `${focused.key} copied.`)),
    ...both(['/', 'mod+f'], bar && (() => bar.current?.focusSearch())),
    f: bar && (() => bar.current?.openFilter()),
    '?': () => setHelp(true),
  })
  // Declared after the key map that names it, which works because the map calls it only at a key
  // press, when the drawing is over.
  const archive = async () => {
    const ids = targetsOf(picked)
    if (ids.length) await actions.archive(ids)
  }
  useFocusedInView(picked.focused)

  // A list that doesn't hear keys marks no row as focused, so only the picked ids are passed on.
  const content = { boot, groups, picked: keys ? picked : { ids: picked.ids }, handlers, defaults }
  return (
    <>
      {isBoard ? (
        <ItemsBoard {...content} view={view} fixed={fixed} />
      ) : (
        <ItemsList {...content} isFolded={isFolded} onFold={fold} empty={empty} />
      )}
      <BulkBar
        boot={boot}
        ids={[...picked.ids]}
        actions={actions}
        onDone={() => setPicked({ ...picked, ids: new Set() })}
      />
      <PointPopover
        point={menu?.at}
        label="Do something with it"
        width={menu ? WIDTHS[menu.kind] : undefined}
        onClose={() => setMenu(undefined)}
      >
        {menu && (
          <ItemCommandMenu
            key={menu.kind}
            boot={boot}
            kind={menu.kind}
            ids={menu.ids}
            actions={actions}
            onKind={kind => setMenu({ ...menu, kind })}
            onClose={() => setMenu(undefined)}
            onOpen={onOpen}
            onPeek={item => setPeek(item.id)}
          />
        )}
      </PointPopover>
      <PeekPanel id={peek} onClose={() => setPeek('')} />
      <ShortcutsSheet open={help} onOpenChange={setHelp} />
    </>
  )
}

/**
 * One array for the whole module: a new [] as the default would differ at each drawing and make
 * the groups be worked out again every time.
 */
const NO_CONDS: FilterCond[] = []
const STAFF_KEYS = { a: 'assignee', p: 'priority', l: 'labels', d: 'due', m: 'project' } as const
const WIDTHS: Record<MenuKind, number> = {
  menu: 250,
  status: 270,
  assignee: 300,
  priority: 270,
  labels: 270,
  due: 270,
  project: 270,
}

/**
 * Gives several key names the same action; undefined is passed on too and leaves those keys
 * without one.
 */
const both = (names: string[], act: (() => void) | undefined) =>
  Object.fromEntries(names.map(name => [name, act]))

/** Work that is done or put off starts folded, beside work that isn't; whoever folds a group decides for themselves. */
function useFolding(groups: ItemGroup[], isFiltered: boolean) {
  const [chosen, setChosen] = useState<Record<string, boolean>>({})
  // A single group with items starts open whatever its status, as otherwise the list would show
  // nothing but headers.
  const several = groups.filter(({ items }) => items.length).length > 1
  const isFolded = useCallback(
    (group: ItemGroup) => {
      // A choice counts both ways: false keeps a finished group open against the rule below, also
      // after the filter changes.
      if (chosen[group.id] !== undefined) return chosen[group.id] === true
      if (!several || group.kind !== 'status') return false
      // Without a filter the backlog starts folded as well; with one it opens, so that matches in
      // it are seen.
      return !OPEN_CATEGORIES.includes(group.cat) || (group.cat === 'backlog' && !isFiltered)
    },
    [chosen, several, isFiltered],
  )
  const fold = (group: ItemGroup) => setChosen({ ...chosen, [group.id]: !isFolded(group) })
  return { isFolded, fold }
}

function usePicked(list: WorkItem[]) {
  const [picked, setPicked] = useState(NOTHING_PICKED)
  // Worked out at each change of the list without being written back, so callers get a selection
  // that holds only items still there.
  const still = useMemo(() => stillPicked(picked, list), [picked, list])
  return [still, setPicked] as const
}

/**
 * Null for a row that isn't drawn, in a folded group for instance. The escape keeps an id with a
 * quote in it from breaking the selector.
 */
const rowOf = (id: string) => document.querySelector(`[data-row="${CSS.escape(id)}"]`)

/** At the row's properties, or in the middle of the window when the row isn't drawn. */
function placeBeside(id: string, isBoard: boolean) {
  const row = rowOf(id)?.getBoundingClientRect()
  return row
    ? new DOMRect(row.left + (isBoard ? 8 : 56), row.top, 1, row.height)
    : new DOMRect(innerWidth / 2, 120, 1, 1)
}

/** Enter and Space mean the item from now on, not the button that was pressed last. */
function takeFocus(id: string) {
  const row = rowOf(id)
  // Scrolling is left to useFocusedInView, so the two don't pull the list in different directions.
  if (row instanceof HTMLElement) row.focus({ preventScroll: true })
  else if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}

function useFocusedInView(id: string | undefined) {
  useEffect(() => {
    // 'nearest' moves nothing when the row is in view already, and otherwise scrolls only as far
    // as needed.
    if (id) rowOf(id)?.scrollIntoView({ block: 'nearest', inline: 'nearest' })
  }, [id])
}
