import { PageLink } from '../../ui/page-link'

/** Whoever bought is neither open nor closed. */
export const ToCustomers = () => (
  <PageLink page="leads.journey">Customers are at the end of the Journey</PageLink>
)
