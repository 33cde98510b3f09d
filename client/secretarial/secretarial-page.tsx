/*
 * Shows the company book to those who may read it and tells others whom to ask. The first import
 * is there for its side effect alone, which registers the page's tour.
 */
import './secretarial-tour'
import { useApp } from '../core/app-context'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { mayReadBook } from './access'
import { SecretarialHome } from './secretarial-home'

export function SecretarialPage() {
  const { user } = useApp()
  return (
    <Page>
      {mayReadBook(user) ? (
        <SecretarialHome />
      ) : (
        <PageHeader
          title="Company secretarial"
          desc="You don't have access to the company book. Ask an owner for “Company secretarial” or “See company records” in Roles and access."
        />
      )}
    </Page>
  )
}
