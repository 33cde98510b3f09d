/*
 * Runs one sort: takes holds, loads the proposals, works out the rows to show and applies the
 * ticked ones. `holds` is state and shapes the rows, while the ref `held` collects the ids to
 * release on unmount. An action that files has to take its ids out of `held` and set `hasChanged`,
 * or filed documents would be released and the caller wouldn't learn of the change.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { SortHold, SortRunItem } from '../../../../model/documents/sorting'
import { useAreaRefresh } from '../../../core/page-areas'
import { rpc } from '../../../core/rpc'
import { toggled } from '../../../core/toggled'
import { useLoaded } from '../../../core/use-loaded'
import { useStep } from '../../../ui/form/use-saving'
import { RENEWAL } from './use-hold'

/** What a sort sheet shows and does while it is open; what it holds is let go of when it closes. */
export function useSorting(ids: string[] | undefined) {
  const asked = ids ? { ids } : {}
  const { data, error } = useLoaded(sortingRun, [], { live: false })
  async function sortingRun() {
    // whoever sorts them has them before they are shown
    await rpc('documents.sort.hold', asked).then(keepHolds, () => {})
    // A failed hold is swallowed above and doesn't stop the run; a row without a hold counts as
    // editable.
    const { items } = await rpc('documents.sort.run', asked)
    // May tick items that get no row; `chosen` sorts them out later.
    setSelected(items.filter(({ preselect }) => preselect).map(({ id }) => id))
    return items
  }
  const [holds, setHolds] = useState<ReadonlyMap<string, SortHold>>(new Map())
  const [selected, setSelected] = useState<string[]>([])
  // Rows whose note of being filed was set aside, so that they can be chosen again.
  const [dismissed, setDismissed] = useState<string[]>([])
  const [filedByYou, setFiledByYou] = useState<string[]>([])
  /** the one that is changed by hand */
  const [byHand, setByHand] = useState('')
  // This one set is changed in place and must never be replaced, as the cleanup below keeps a
  // reference to it.
  const held = useRef(new Set<string>())
  const hasChanged = useRef(false)
  const { busy, step } = useStep()

  function keepHolds({ items }: { items: SortHold[] }) {
    for (const hold of items) if (hold.held) held.current.add(hold.id)
    // Merges by id: a newer answer replaces the older one, and documents it doesn't mention keep
    // theirs.
    setHolds(was => new Map([...was, ...items.map(hold => [hold.id, hold] as const)]))
  }
  const renew = () => {
    const inView = [...new Set([...(data ?? []).map(({ id }) => id), ...holds.keys()])]
    if (inView.length) rpc('documents.sort.hold', { ids: inView }).then(keepHolds, () => {})
  }
  useAreaRefresh(renew)
  // The timer is set up once, yet has to renew what is loaded by then. A plain closure would keep
  // the first render's values.
  const renewInTime = useEffectEvent(renew)
  useEffect(() => {
    const timer = setInterval(() => renewInTime(), RENEWAL)
    const holding = held.current
    return () => {
      clearInterval(timer)
      if (holding.size) rpc('documents.sort.release', { ids: [...holding] }).catch(() => {})
    }
  }, [])

  const rows = (data ?? [])
    .filter(item => isShown(item, ids, holds.get(item.id), [...filedByYou, byHand]))
    .map(item => {
      const hold = holds.get(item.id)
      const isFiledByYou = filedByYou.includes(item.id)
      // Set only when somebody else filed it and the note wasn't set aside. While it is set, the
      // row can't be chosen, even if its id is still in `selected`.
      const filed = !isFiledByYou && !dismissed.includes(item.id) ? hold?.filed || undefined : undefined
      const isChoosable = !isFiledByYou && !filed && (hold?.canEdit ?? true)
      return {
        item,
        hold,
        filed,
        isFiledByYou,
        isByHand: item.id === byHand,
        isChoosable,
        isChosen: isChoosable && selected.includes(item.id),
      }
    })
  /** only what is shown and ticked: nobody approves what they can't see */
  const chosen = rows.filter(({ isChosen }) => isChosen).map(({ item }) => item.id)

  // For documents filed one at a time, by hand or through a link. The row stays in view as filed
  // by you but loses its tick and its hold.
  const filedByThem = (id: string) => {
    setFiledByYou(was => [...was, id])
    setSelected(was => was.filter(other => other !== id))
    held.current.delete(id)
    hasChanged.current = true
  }

  return {
    rows: data && rows,
    all: data?.length ?? 0,
    error: data ? undefined : error,
    busy: Boolean(busy),
    chosen,
    // A function, since a change to the ref doesn't render: the caller gets the value of the
    // moment it asks.
    changed: () => hasChanged.current,
    toggle: (id: string) => setSelected(was => toggled(was, id)),
    changeByHand: setByHand,
    keepSorting: (id: string) => setDismissed(was => [...was, id]),
    apply: () =>
      step('apply', async () => {
        const { filed, ids: done } = await rpc('documents.sort.apply', { ids: chosen })
        // Only what the service reports as done leaves the set. If a and b were chosen and a alone
        // comes back, b is still released on closing.
        for (const id of done) held.current.delete(id)
        toast.success(filed === 1 ? 'Renamed and filed.' : `${filed} renamed and filed.`)
        hasChanged.current = true
      }),
    undo: (id: string) =>
      step(`undo ${id}`, async () => {
        keepHolds(await rpc('documents.sort.reclaim', id))
        // Added whatever the answer says, so the reclaimed document is renewed and released like
        // the others.
        held.current.add(id)
        // An earlier answer may still carry the filing; setting it aside makes the row choosable,
        // and the next line ticks it again.
        setDismissed(was => [...was, id])
        setSelected(was => [...new Set([...was, id])])
        toast.success("Undone. It's back with you to sort.")
        hasChanged.current = true
      }),
    link: (document: string, placement: string) =>
      step(`link ${placement}`, async () => {
        await rpc('documents.router.accept', placement)
        // A placement with the document's own id means that the document itself was filed. For
        // another one, only its links changed, so the hold is asked for again to bring them up to
        // date.
        toast.success('Linked.')
        // what waits to be filed is filed with it
        if (placement === document) filedByThem(document)
        else keepHolds(await rpc('documents.sort.hold', { ids: [document] }))
      }),
    savedByHand(id: string) {
      setByHand('')
      filedByThem(id)
    },
  }
}

export type Sorting = ReturnType<typeof useSorting>

/** For one document always; of many, those of which there is something to say. */
const isShown = (
  { id, changes }: SortRunItem,
  ids: string[] | undefined,
  hold: SortHold | undefined,
  handled: string[],
) =>
  ids?.length === 1 ||
  changes.length > 0 ||
  Boolean(hold?.filed || hold?.links.length) ||
  handled.includes(id)
