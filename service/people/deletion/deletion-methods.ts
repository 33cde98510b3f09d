/*
 * Binds the two calls for deleting one's own account to their handlers, both open to guests.
 * Neither takes whose account it is, since the handlers work on the caller.
 */
import { z } from 'zod'
import { type AccountDeletionMethods, LONGEST_DELETE_REASON } from '../../../model/people/account-deletion'
import { as } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { deletionInfo, requestDeletion } from './request-deletion'

/**
 * The reason is trimmed before it is measured, so blanks around it don't count towards the limit.
 */
export const deletionMethods: MethodsOf<AccountDeletionMethods> = {
  'account.delete.info': read({
    title: 'See what deleting one’s own account does',
    may: 'guest',
    takes: [],
    run: deletionInfo,
  }),
  'account.delete.request': change({
    title: 'Delete one’s own account',
    may: 'guest',
    takes: [
      as(
        'request',
        z.object({
          confirm: z.string().max(100),
          reason: z.string().trim().max(LONGEST_DELETE_REASON),
          founder: z.string().max(40).optional(),
        }),
      ),
    ],
    run: requestDeletion,
  }),
}
