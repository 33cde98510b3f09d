import type { PeopleMethods } from '../../model/people/methods'
import { type MethodsOf, read } from '../kernel/method'
import { People } from './people'

export const methods: MethodsOf<PeopleMethods> = {
  'people.dir': read({
    title: 'See who works here',
    area: 'people',
    may: 'member',
    takes: [],
    run: call =>
      call
        .records(People)
        .find({}, { by: 'name' })
        .map(({ id, name, title, email }) => ({ id, name, title, email })),
  }),
}
