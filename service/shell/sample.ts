import type { SampleStep } from '../kernel/sample'
import { People } from '../people'
import { Starts } from './start'

/** Has just been hired and opens the app for the first time. */
const NEWCOMER = 'anika@padma.example'

export const sample: SampleStep[] = [
  {
    key: 'welcomed',
    run({ inside, now }) {
      inside(now, call => {
        for (const { id, email } of call.records(People).find())
          if (email !== NEWCOMER) call.records(Starts).add({ id, welcome: true, tour: true })
      })
    },
  },
]
