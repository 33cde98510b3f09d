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
  'people.faces': read({
    title: 'Show faces beside names',
    area: 'people',
    may: 'member',
    takes: [],
    run: call => ({
      people: call
        .records(People)
        .find()
        .map(({ id, name, gender }) => ({ id, name, g: gender })),
    }),
  }),
}
