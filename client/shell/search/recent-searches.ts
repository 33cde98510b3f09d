import { normText } from '../../../model/words'
import { personalStorage } from '../../core/personal-storage'

/** Enough of a search result to open it again. */
interface FoundRecord {
  page: string
  id: string
}

const KEPT = 8
const RESULTS = 'search.recent'
const TEXTS = 'search.recentq'

export const recentResults = <Found extends FoundRecord>() => read<Found>(RESULTS)
export const recentTexts = () => read<string>(TEXTS)

/** A result was opened after searching for a text. */
export function rememberSearchPick(opened: FoundRecord, searched: string) {
  keep(RESULTS, [opened, ...resultsBut(opened)])

  const text = searched.trim()
  if (text.length >= 2)
    keep(TEXTS, [text, ...recentTexts().filter(known => normText(known) !== normText(text))])
}

/** The texts go with the last result. */
export function forgetResult(found: FoundRecord) {
  const others = resultsBut(found)
  keep(RESULTS, others)
  if (!others.length) keep(TEXTS, [])
}

const resultsBut = ({ page, id }: FoundRecord) =>
  recentResults().filter(other => other.page !== page || other.id !== id)

const keep = (key: string, list: unknown[]) => personalStorage.set(key, list.slice(0, KEPT))

function read<Item>(key: string) {
  const list = personalStorage.get<Item[]>(key)
  return Array.isArray(list) ? list : []
}
