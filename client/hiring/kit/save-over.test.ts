/*
 * Checks how `saveOver` merges my edits with what somebody else saved in between. Each case runs
 * against a job kept in memory that has already moved on to revision 2, while my edits start from
 * revision 1. The first save is therefore refused as stale, the newest is read, and a second save
 * follows unless the question is answered with no. A fake host stands in for the dialog, giving
 * the case's answer and recording what was asked.
 */
import { expect, test, vi } from 'vitest'
import { RpcError } from '../../core/rpc'
import { type AskRequest, setAskHost } from '../../ui/ask'
import { saveOver } from './save-over'

interface Written {
  title: string
  steps: string[]
  settings: { minAge?: number; pay?: { basic: number; rent: number } }
}
type Saved = Written & { rev: number }

/**
 * Both sides start from this. The cases' `saved` spread it and so carry revision 1, which the
 * check replaces with 3.
 */
const WAS: Saved = { rev: 1, title: 'Seller', steps: ['Form'], settings: { pay: { basic: 10, rent: 5 } } }
const PARTS = { title: 'title', steps: 'steps', settings: 'settings' }

interface Case {
  what: string
  mine: Partial<Written>
  theirs: Partial<Written>
  /** absent where nothing is */
  saved?: Saved
  /**
   * The part the question has to name; absent where no question may come up.
   */
  asks?: string
  agrees?: boolean
}

// In the second case both sides change `settings`, even `pay`, yet no question is due: mine moves
// `basic` from 10 to 12, theirs moves `rent` from 5 to 6, and the merge goes down field by field
// to keep both.
test.each<Case>([
  {
    what: 'another part',
    ...{ mine: { title: 'Buyer' }, theirs: { steps: ['Form', 'Call'] } },
    saved: { ...WAS, title: 'Buyer', steps: ['Form', 'Call'] },
  },
  {
    what: 'another of its fields',
    mine: { settings: { minAge: 20, pay: { basic: 12, rent: 5 } } },
    theirs: { settings: { pay: { basic: 10, rent: 6 } } },
    saved: { ...WAS, settings: { minAge: 20, pay: { basic: 12, rent: 6 } } },
  },
  {
    what: 'what I took out',
    ...{ mine: { settings: {} }, theirs: { title: 'Buyer' } },
    saved: { ...WAS, title: 'Buyer', settings: {} },
  },
  {
    ...{ what: 'the same, which is to stay', asks: 'steps', agrees: false },
    ...{ mine: { title: 'Buyer', steps: ['Test'] }, theirs: { steps: ['Call'] } },
  },
  {
    ...{ what: 'the same, which gives way', asks: 'steps', agrees: true },
    ...{ mine: { steps: ['Test'] }, theirs: { steps: ['Call'], title: 'Buyer' } },
    saved: { ...WAS, title: 'Buyer', steps: ['Test'] },
  },
])('somebody else changed $what', async ({ mine, theirs, saved, asks, agrees = false }) => {
  const host = vi.fn(async (_question: AskRequest) => agrees)
  setAskHost(host)
  let stored: Saved = { ...WAS, ...theirs, rev: 2 }
  const result = await saveOver<Saved, Written>({
    ...{ saved: WAS, edits: mine, parts: PARTS },
    read: async () => stored,
    async save({ rev }, edits) {
      // Refuses an outdated revision: 1 against 2 at the first try. The retry comes with the
      // revision just read, 2, and is stored as 3.
      if (rev !== stored.rev) throw new RpcError('stale', 'Somebody else changed this.')
      stored = { ...stored, ...edits, rev: rev + 1 }
      return stored
    },
  })
  // Where the case has no `saved`, this expects undefined, the answer when theirs isn't to be
  // replaced.
  expect(result).toEqual(saved && { ...saved, rev: 3 })
  expect(stored).toEqual(result ?? { ...WAS, ...theirs, rev: 2 })
  // Compares the whole list of calls, so it checks the number of questions as well: exactly one
  // with the right part, or none.
  expect(host.mock.calls.map(([{ body }]) => String(body).includes(`changed the ${asks} as well`))).toEqual(
    asks ? [true] : [],
  )
})
