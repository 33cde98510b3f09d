import { job } from './job'

/**
 * No longer finds the company by an address that nobody there has. A job, as the change that took it away must be
 * saved first: whoever still had it could never sign in again.
 */
export const forgetAddress = job<{ email: string }>('accounts.address', {
  always: true,
  run(call, { email }) {
    const { modules, office, company } = call
    if (!modules.members.byEmail(call, email)) office.accounts.unlistAddress(email, company.number)
  },
})
