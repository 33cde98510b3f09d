/*
 * Describes signing to the kernel: its methods, records, job, notifications and what waits for a
 * person. When somebody leaves or deletes their account, declineForGone declines what they still
 * had to sign, which ends those requests for the other signers too.
 */
import type { Module } from '../kernel/module'
import { waitsIn } from '../kernel/waits'
import { everyone } from '../people'
import { declineForGone } from './decide'
import { fileSigned } from './file-signed'
import { shownInDownload } from './in-downloads'
import { methods } from './methods'
import { Signers, SignRequests } from './sign-requests'
import { Signatures } from './signatures'
import { skills } from './skills'

export const signing: Module = {
  name: 'signing',
  methods,
  skills,
  kinds: [Signatures, Signers, SignRequests],
  jobs: [fileSigned],
  shownInDownload,
  on: {
    'person.left': (call, { person }) => declineForGone(call, person),
    'person.forgetting': (call, { person, called }) => declineForGone(call, person, called),
  },
  notifies: {
    documents: {
      'sign.asked': { label: 'Somebody asks for your signature' },
      'sign.answered': { label: 'A paper you sent for signing is signed or declined' },
    },
  },
  waits: {
    'sign.request': waitsIn(Signers, {
      answeredBy: 'sign.decide',
      // Status wouldn't do here: after one signer declines, the others still read 'waiting', but
      // their rows are closed and drop out.
      where: () => ({ isOpen: true }),
      by: 'at',
      // The names are looked up outside the inner function, so the items it makes share one
      // nameOf.
      item(call) {
        const { nameOf } = everyone(call)
        return ({ request, at }) => {
          const { title, by } = call.records(SignRequests).need(request)
          return {
            title: `Sign ${title}`,
            sub: `Asked by ${nameOf(by)}`,
            since: at,
            from: { id: by, name: nameOf(by) },
            page: 'sign',
            params: { id: request },
            record: null,
          }
        }
      },
    }),
  },
}
