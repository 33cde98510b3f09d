import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { Page } from '../../ui/page'
import { BackButton, PageHeader } from '../../ui/page-header'
import { StatementImportPage } from './import-page'
import { KeptAside } from './kept-aside'

/** A statement that doesn't add up yet; without one, the page that takes them in. */
export function StatementPage({ params: { id } }: PageProps) {
  const { back, go } = useApp()
  if (!id) return <StatementImportPage />
  return (
    <Page width="read">
      <PageHeader
        title="Import a statement"
        back={<BackButton label="Upload" onClick={() => back('money.import')} />}
      />
      <KeptAside key={id} id={id} onDone={() => go('money.import')} />
    </Page>
  )
}
