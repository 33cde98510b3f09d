import { useRef } from 'react'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

type Values = Record<string, Record<string, string>>

/** What a letter shows of people's locked files: read once for each of them, as every reading is noted. */
export function usePrivateValues(template: string, people: string[], keys: string[]) {
  const question = `${template} ${keys.join()}`
  const known = useRef<{ question: string; values: Values }>({ question: '', values: {} })
  return useLoaded(
    async () => {
      const before = known.current.question === question ? known.current.values : {}
      const unread = people.filter(id => !before[id])
      if (!keys.length || !unread.length) return before
      const values = { ...before, ...(await rpc('docs.private', template, unread, keys)) }
      known.current = { question, values }
      return values
    },
    [question, people.join()],
    { live: false },
  )
}
