import type { SampleStep } from '../kernel/sample'
import { addPerson } from './add-person'
import { SAMPLE_PEOPLE } from './sample-people'

export const sample: SampleStep[] = [
  {
    key: 'people',
    run({ inside }) {
      // the first one founded the company
      for (const { name, email, title, role, gender, joined } of SAMPLE_PEOPLE.slice(1))
        inside(`${joined}T04:00:00Z`, call => addPerson(call, { name, email, title, role, gender }))
    },
  },
]
