/*
 * Shows either a statement that was kept aside, when the address carries an id, or the import
 * page, which then gets the page props unchanged.
 */
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { translate } from '../../core/strings'
import { Page } from '../../ui/page'
import { BackButton, PageHeader } from '../../ui/page-header'
import { StatementImportPage } from './import-page'
import { KeptAsideStatement } from './kept-aside-statement'

/** A statement that doesn't add up yet; without one, the page that takes them in. */
export function StatementPage(props: PageProps) {
  const { id } = props.params
  const { back } = useApp()
  // `useApp` is called above this return, as hooks must run on each render whichever page is
  // shown.
  if (!id) return <StatementImportPage {...props} />
  return (
    <Page width="read">
      <PageHeader
        title={translate('money.bank.import')}
        back={<BackButton label={translate('money.bank.review')} onClick={() => back('money.review')} />}
      />
      <KeptAsideStatement id={id} />
    </Page>
  )
}
