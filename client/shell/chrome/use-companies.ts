/*
 * Lists the companies a person can go to and performs the change. At first the list holds just the
 * company from `boot`; `load` puts the answer of `auth.companies` in its place, and
 * `auth.elsewhere` adds the others, asked at an idle moment or by `load`.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import type { AnswerOf } from '../../../model/rpc'
import type { AuthSession } from '../../core/auth'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { whenIdle } from '../../core/when-idle'
import { mayLose } from '../sign-in/use-session'

/** The companies that somebody goes between. Those in other cells are asked apart, so that no start waits for them. */
export function useCompanies({ boot: { company, me }, switchTo }: AuthSession) {
  const [here, setHere] = useState<AnswerOf<'auth.companies'>>()
  const [elsewhere, setElsewhere] = useState<AnswerOf<'auth.elsewhere'>>()

  const askElsewhere = useEffectEvent(() => rpc('auth.elsewhere').then(setElsewhere, () => {}))
  useEffect(() => (company.maybeElsewhere ? whenIdle(askElsewhere) : undefined), [company.maybeElsewhere])

  const { companies = [], isAway = false } = elsewhere ?? {}
  return {
    companies: [
      ...(here ?? [{ ...company, role: me.role, current: true }]),
      ...companies.map(one => ({ ...one, current: false })),
    ],
    isAway,
    hasSeveral: company.otherCompanies > 0 || companies.length > 0 || isAway,
    // Can be called repeatedly: `here` is asked for until it has an answer, `elsewhere` also while
    // the last answer said `isAway`. A failed request changes nothing, so the next call tries
    // anew.
    load() {
      if (company.otherCompanies && !here) rpc('auth.companies').then(setHere, () => {})
      if (company.maybeElsewhere && (!elsewhere || isAway)) rpc('auth.elsewhere').then(setElsewhere, () => {})
    },
    async enter(id: string) {
      // Comes first, so that a no leaves the session as it is and asks for no token.
      if (!(await mayLose('Change company'))) return
      try {
        await switchTo((await rpc('auth.switch', id)).token)
      } catch (error) {
        toast.error(errorOrRetry(error))
      }
    },
  }
}
