import { onIdentityChange } from './identity'
import { personalTabStorage } from './personal-storage'

/** What a page read when it last opened, to be fetched ahead when somebody is about to open it again. */
type Read = [fn: string, args: unknown[]]

const LEARNING_TIME = 4_000
const LONGEST_LIST = 10
const PAGES_KEPT = 60

let pages: Map<string, Read[]> | undefined
let opened: { page: string; at: number; list?: Read[] } | undefined

/** A page opens; its reads in the next seconds are learned. */
export function markPage(page: string) {
  opened = { page, at: Date.now() }
}

export function learnRead(fn: string, args: unknown[]) {
  if (!opened || Date.now() - opened.at >= LEARNING_TIME) return
  if (!opened.list) {
    opened.list = []
    learnedPages().set(opened.page, opened.list)
  }
  const same = JSON.stringify([fn, args])
  if (opened.list.length >= LONGEST_LIST || opened.list.some(read => JSON.stringify(read) === same)) return
  opened.list.push([fn, args])
  personalTabStorage.set('reads', Object.fromEntries([...learnedPages()].slice(-PAGES_KEPT)))
}

export const learnedReads = (page: string) => learnedPages().get(page) ?? []

onIdentityChange(() => {
  pages = undefined
  opened = undefined
})

function learnedPages() {
  pages ??= new Map(Object.entries(personalTabStorage.get<Record<string, Read[]>>('reads') ?? {}))
  return pages
}
