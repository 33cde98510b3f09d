import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Module } from '../../kernel/module'
import type { Rec } from '../../kernel/store/kind'
import { stillStands, takeBack } from '../book/change-book'
import { dropFilings } from '../book/filings'
import { Events, type StoredEvent } from '../book/records'
import { withdrawPaper, withdrawPapersOf } from '../papers/file-paper'
import { Papers } from '../papers/papers'
import { checkKeepsBook } from '../rights'
import { forgetLaterEffects } from './apply-decisions'

export const undo: Module['undo'] = {
  'cosec.signed': {
    plan: (call, id) => ({
      ...planFor(call, id, event => event.status === 'signed' && event.kind !== 'circular'),
      will: [
        'Show the minutes as waiting for the chair’s signature',
        'Withdraw the scan that was filed, if there is one',
      ],
      stays: ['The decisions, and what they changed in the company book', 'The minutes and their number'],
    }),
    run(call, id, reason) {
      for (const paper of call.records(Papers).find({ eventId: id }))
        if (paper.kind === 'signed' && !paper.void) withdrawPaper(call, paper.id, reason)
      call.records(Events).change(id, { status: 'held', signedBy: '' }, reason)
    },
  },
  'cosec.decision': {
    plan(call, id) {
      const plan = planFor(call, id, ({ status }) => status === 'held' || status === 'signed')
      const { changes } = call.records(Events).need(id)
      return {
        ...plan,
        will: [
          'Put the company book back to what it was before',
          'Withdraw its papers, with their references',
          'Mark the filings it asked for as not needed',
        ],
        stays: [
          'Its place and number in the minute book, marked undone',
          'Shares it made, struck through in the register: their numbers are never given again',
        ],
        ...(!plan.blocked &&
          !stillStands(call, changes) && {
            blocked:
              'What it changed in the company book has changed again since. Undo the later decision first.',
          }),
      }
    },
    run: undoDecision,
  },
}

function planFor(call: ReadCall, id: string, isOpen: (event: Rec<StoredEvent>) => boolean) {
  checkKeepsBook(call)
  const event = call.records(Events).need(id)
  return {
    area: 'cosec',
    can: call.me.role === 'owner' ? ('now' as const) : ('ask' as const),
    title: `the ${event.title}`,
    ...(!isOpen(event) && { blocked: 'This has changed since. Open the minute book again.' }),
  }
}

function undoDecision(call: ChangeCall, id: string, reason: string) {
  const event = call.records(Events).need(id)
  forgetLaterEffects(call, event)
  takeBack(call, event.changes, reason)
  withdrawPapersOf(call, id, reason)
  dropFilings(call, id)
  call.records(Events).change(id, { status: 'undone', changes: [], signedBy: '' }, reason)
}
