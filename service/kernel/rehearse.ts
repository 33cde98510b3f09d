import { ChangeCall, ReadCall } from './call'

/**
 * Finds out what a change would do by doing it: all of it is taken back, and nobody hears of it. For the `prepare` of a
 * read that says so with `rehearses`, as nothing can be written in its `run`.
 */
export function rehearse<T>({ company, office, now, caller }: ReadCall, work: (call: ChangeCall) => T): T {
  const takenBack = { answer: undefined as T }
  try {
    return company.db.transaction(() => {
      takenBack.answer = work(new ChangeCall(new ReadCall(company, office, now, caller), 'rehearse'))
      throw takenBack
    })
  } catch (end) {
    if (end === takenBack) return takenBack.answer
    throw end
  }
}
