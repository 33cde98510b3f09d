import { z } from 'zod'
import type { ShellMethods } from '../../model/shell/methods'
import { as, optional, text } from '../kernel/arguments'
import { change, type MethodsOf, read } from '../kernel/method'
import { touchSession } from '../kernel/sessions'
import { authMethods } from './auth'
import { bootRecord } from './boot'
import { searchAll } from './search'
import { saveStart, startState } from './start'

const ticked = z.literal(true).optional()

export const methods: MethodsOf<ShellMethods> = {
  ...authMethods,
  boot: read({ title: 'Open the app', may: 'guest', takes: [], run: bootRecord, mark: touchSession }),
  'badges.summary': read({
    title: 'Count what waits',
    may: 'guest',
    takes: [],
    run(call) {
      const pages: Record<string, number> = {}
      for (const module of call.modules.list)
        for (const [page, count] of Object.entries(module.badges?.(call) ?? {}))
          pages[page] = (pages[page] ?? 0) + count
      return { pages, mywork: pages['projects.mywork'] ?? 0 }
    },
  }),
  'search.all': read({
    title: 'Search everything',
    may: 'guest',
    takes: [
      text('text', 200),
      optional(as('options', z.object({ limit: z.int().min(1).max(50).optional() }))),
    ],
    run: searchAll,
  }),
  'start.state': read({ title: 'See the first steps', may: 'guest', takes: [], run: startState }),
  'start.save': change({
    title: 'Tick a first step',
    may: 'guest',
    takes: [
      as(
        'change',
        z.object({
          welcome: ticked,
          tour: ticked,
          dismissed: ticked,
          cmdk: ticked,
          focus: z.string().max(40).optional(),
        }),
      ),
    ],
    run: saveStart,
  }),
}
