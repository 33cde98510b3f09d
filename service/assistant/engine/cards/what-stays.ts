import { DONE, type Turn } from '../engine'

/** Whoever drops what was done already may think that it is gone, also when they asked something else since. */
export function whatStays({ messages }: Turn) {
  const done = messages.findLast(({ who, text }) => who === 'skill' && text.startsWith(DONE))
  if (done?.who !== 'skill' || done.text.startsWith(TAKEN_BACK)) return ''
  return ` What I did before stays${done.stays ? ', as I can’t take it back.' : ': say “undo that” if you want it taken back.'}`
}

const TAKEN_BACK = `${DONE}Undo: `
