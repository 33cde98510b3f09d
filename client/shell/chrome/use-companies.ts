import { useEffect, useEffectEvent, useState } from 'react'
import type { AnswerOf } from '../../../model/rpc'
import type { Boot } from '../../../model/shell/boot'
import { rpc } from '../../core/rpc'
import { whenIdle } from '../../core/when-idle'

/** The companies that somebody goes between. Those in other cells are asked apart, so that no start waits for them. */
export function useCompanies({ company, me }: Pick<Boot, 'company' | 'me'>) {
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
    load() {
      if (company.otherCompanies && !here) rpc('auth.companies').then(setHere, () => {})
      if (company.maybeElsewhere && (!elsewhere || isAway)) rpc('auth.elsewhere').then(setElsewhere, () => {})
    },
  }
}
