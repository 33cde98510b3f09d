import type { ChangeCall } from './call'
import { job } from './job'
import { nextMorning } from './next-morning'
import type { Kind } from './store/kind'
import { mergeWords } from './store/word-index'

/** Nobody finds the words of what was erased any more, but they leave the file only when their index is merged. */
export const dropErasedWords = (call: ChangeCall) =>
  call.later(
    mergeIndexes,
    { left: call.modules.kinds.flatMap(({ name, foundBy }) => (foundBy ? name : [])) },
    { at: nextMorning(call.now), key: '' },
  )

/** A part at a time: that of a million messages takes a while, and people save in between. */
export const mergeIndexes = job<{ left: string[]; goesOn?: boolean }>('words.merge', {
  always: true,
  run(call, { left: [name, ...others], goesOn = false }) {
    const kind = call.modules.kinds.find(kind => kind.name === name)
    const hasMore = Boolean(kind?.foundBy) && mergeWords(call.company.db, kind as Kind, goesOn)
    const left = hasMore && name ? [name, ...others] : others
    // whoever is erased meanwhile waits for the next morning, and doesn't put the rest off until then
    if (left.length) call.later(mergeIndexes, { left, goesOn: hasMore }, { key: 'rest' })
  },
})
