import { useEffect, useEffectEvent, useState } from 'react'
import type { SimInputs, SimResult } from '../../../../model/incentives/methods'
import type { SchemeBody } from '../../../../model/incentives/scheme'
import { rpc } from '../../../core/rpc'
import { errorMessage } from '../../../ui/form/error-message'

/** While somebody types, nothing is asked. */
const PAUSE = 450

/** What a scheme would pay, worked out anew once it or the inputs have changed; the last result stays meanwhile. */
export function useSimulation(scheme: string, body: SchemeBody, inputs: SimInputs, month: string) {
  const [last, setLast] = useState<{ asked: string; error: string; result?: SimResult | undefined }>({
    ...{ asked: '', error: '' },
  })
  const asked = JSON.stringify([scheme, body.parts, body.audience, inputs])
  const simulate = useEffectEvent(() => rpc('inc.simulate', scheme, body, inputs, month))
  useEffect(() => {
    let isNewest = true
    const timer = setTimeout(() => {
      simulate().then(
        result => isNewest && setLast({ asked, error: '', result }),
        failure => isNewest && setLast(({ result }) => ({ asked, error: errorMessage(failure), result })),
      )
    }, PAUSE)
    return () => {
      isNewest = false
      clearTimeout(timer)
    }
  }, [asked])
  return { ...last, isWorking: last.asked !== asked }
}
