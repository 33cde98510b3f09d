import { todayBd } from '../../model/dates'
import { useLoaded } from '../core/use-loaded'
import { useKeptState } from '../ui/use-kept-state'

export const currentMonthBd = () => todayBd().slice(0, 7)

interface ByMonth<Answer> {
  /** the name under which the page keeps its month */
  keptAs: string
  /** of the address that led here; anything that is no month doesn't count */
  asked?: string | undefined
  /** shown where none was asked for */
  usual: string
  /** whose answers these are, where a page shows one of several */
  of?: string
  load(month: string): Promise<Answer>
}

/** What a page shows of one month after another: the former stands until the next has come. */
export function useByMonth<Answer extends { month: string }>({
  keptAs,
  asked = '',
  usual,
  of = '',
  load,
}: ByMonth<Answer>) {
  const [month, setMonth] = useKeptState(keptAs, /^\d{4}-(0[1-9]|1[0-2])$/.test(asked) ? asked : usual)
  const { data, setData, error, reload } = useLoaded(() => load(month), [month], {
    seenAs: `${keptAs}.${of}.${month}`,
  })
  return {
    month,
    setMonth,
    data,
    isStale: data !== undefined && data.month !== month,
    error,
    reload,
    /** what a change answered, unless its reader has moved on to another month */
    show: (answer: Answer) => setData(shown => (shown && shown.month !== answer.month ? shown : answer)),
  }
}
