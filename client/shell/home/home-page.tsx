import { greetingName } from '../../../model/names'
import { greeting } from '../../core/greeting'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { useApp } from '../app/app-context'

export function HomePage() {
  const { user } = useApp()
  return (
    <Page width="dash">
      <PageHeader title={`${greeting()}, ${greetingName(user.name)}`} />
    </Page>
  )
}
