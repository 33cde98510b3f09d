import { useSyncExternalStore } from 'react'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { inWords, type SentProfiles } from '../../../model/payroll/short-names'
import { errorOr } from '../../core/error-texts'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { watchAreas } from '../../core/live'
import { mergeRows } from '../../core/merge-rows'
import { rpc } from '../../core/rpc'
import { partsBehind } from '../parts-behind'

/** Everybody's pay profile, for the screens that show them. */
interface PayProfiles {
  /** nothing until the first are there */
  emps?: PayProfile[]
  /** thousands come in parts */
  isWhole: boolean
  mark: string
  error: string
}

const NOTHING: PayProfiles = { isWhole: false, mark: '', error: '' }
let profiles = NOTHING
const changes = listeners()

function keep(next: PayProfiles) {
  profiles = next
  changes.tell()
}

/** Stands for whoever they were read for. */
let reader = {}
onIdentityChange(() => {
  reader = {}
  keep(NOTHING)
})

export const usePayProfiles = () => useSyncExternalStore(subscribe, () => profiles)

let listening = 0
let stopWatching = () => {}

function subscribe(listener: () => void) {
  const stopListening = changes.add(listener)
  if (!listening++) {
    stopWatching = watchAreas(['payroll'], showProfiles)
    showProfiles()
  }
  return () => {
    stopListening()
    if (!--listening) stopWatching()
  }
}

/** As they are now; what went wrong stands in their place. */
export const showProfiles = () =>
  void readProfiles().catch(error => keep({ ...profiles, error: errorOr(error, 'Something went wrong.') }))

/** Everybody's, as they are now: of those that are known, only what changed is asked for. */
export async function readProfiles(): Promise<PayProfile[]> {
  const before = profiles
  const asker = reader
  const news = await rpc('payroll.profiles', before.isWhole ? before.mark : '', '0')
  const { mark = '' } = news
  let emps = profilesAfter(before.emps, news)
  if (news.rest) {
    if (!profiles.emps && asker === reader) keep({ ...profiles, emps, error: '' })
    const parts = await partsBehind(news, news.rest, after => rpc('payroll.profiles', '', after))
    if (!parts) return readProfiles()
    emps = [...emps, ...parts.flatMap(part => part.emps.map(inWords))]
  }
  if (asker === reader && (emps !== profiles.emps || mark !== profiles.mark || profiles.error))
    keep({ emps, isWhole: true, mark, error: '' })
  return emps
}

/** Those that are known after an answer, which may hold no more than what changed. */
function profilesAfter(before: PayProfile[] = [], { emps, gone }: SentProfiles) {
  if (gone && !gone.length && !emps.length) return before
  const news = emps.map(inWords)
  if (!gone) return news
  const { known, added } = mergeRows(before, news)
  return [...known, ...added].filter(({ id }) => !gone.includes(id))
}
