import type { TradeSales } from '../../leads'

interface WrittenSales extends Pick<TradeSales, 'style' | 'word' | 'sources' | 'messages'> {
  /** until somebody was reached, and around the meeting where there is one: Leads moves people through these itself */
  stages: [t: string, goal: string][]
  /** the stage in which the sale is closed, with what people do there by hand */
  closing: { t: string; goal: string; steps: [t: string, hint: string][] }
  customer: [t: string, goal: string]
}

const CLOSING = 'offer'

export function writeSales({ stages, closing, customer, ...sales }: WrittenSales): TradeSales {
  const custom = closing.steps.map(([t, hint], place) => ({
    ...{ id: `c${place + 1}`, ph: CLOSING, t, btn: `Done: ${t}`, hint, after: '' },
  }))
  return {
    ...sales,
    journey: {
      phases: [
        ...stages.map(([t, goal], place) => ({ id: place ? 'demo' : 'reach', t, goal })),
        { id: CLOSING, t: closing.t, goal: closing.goal },
      ],
      customer: { t: customer[0], goal: customer[1] },
      steps: { onboard: { ph: CLOSING } },
      order: { [CLOSING]: [...custom.map(({ id }) => id), 'onboard'] },
      custom,
    },
  }
}
