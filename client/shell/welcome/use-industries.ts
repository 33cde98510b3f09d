/*
 * Loads the industry packs, keeps the search and the picks, and adds the picked packs before
 * moving on. With no packs at all it calls `next` by itself.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { usePacks } from '../../packs'

export const MOST_PACKS = 3

/** The industry packs with which a company begins. */
export function useIndustries(next: () => void) {
  const { data, err, reload } = usePacks()
  const [search, setSearch] = useState('')
  const [picked, setPicked] = useState<string[]>([])
  const [isAdding, setAdding] = useState(false)
  const packs = data?.packs ?? []

  // Lets the effect call the latest `next` without running again whenever that function changes.
  const skip = useEffectEvent(next)
  // Still false while loading, as `undefined` isn't 0.
  const hasNone = data?.packs.length === 0
  useEffect(() => {
    if (hasNone) skip()
  }, [hasNone])

  async function add() {
    setAdding(true)
    let filings = 0
    const failed: string[] = []
    // One after another; a failure is noted by name and the rest still go ahead.
    for (const id of picked) {
      try {
        filings += (await rpc('packs.apply', id, {})).compliance.added
      } catch {
        failed.push(packs.find(pack => pack.id === id)?.name ?? '')
      }
    }
    if (filings)
      toast.success(
        `${plural(filings, 'filing or licence', 'filings and licences')} ${filings === 1 ? 'is' : 'are'} ready for you to review in Compliance.`,
      )
    if (failed.length) toast.error(`Not added: ${failed.join(', ')}. Try again under Industry packs.`)
    // Reached even when packs failed, since the toast says where to try again.
    next()
  }

  return {
    isLoading: !data && !err,
    err: data ? '' : err,
    reload,
    search,
    setSearch,
    found: packs.filter(({ name, segments }) =>
      `${name} ${segments.join(' ')}`.toLowerCase().includes(search.toLowerCase()),
    ),
    picked,
    // Doesn't count: the screen keeps to MOST_PACKS by disabling buttons.
    toggle: (id: string) =>
      setPicked(picked.includes(id) ? picked.filter(one => one !== id) : [...picked, id]),
    isAdding,
    add,
  }
}
