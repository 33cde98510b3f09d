import './company-documents-tour'
import { Send } from 'lucide-react'
import { useState } from 'react'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { canIssueDocuments } from '../can-issue'
import { SendFileDialog } from '../send-file/send-file-dialog'
import { IssuedRegister } from './issued-register'
import { useRegister } from './use-register'

/** Where the company issues its documents, and follows them. */
export function CompanyDocumentsPage() {
  const { user } = useApp()
  const boot = useAuth()?.boot
  if (boot && canIssueDocuments(user, boot)) return <IssuersPage />
  return (
    <Page>
      <PageHeader
        title="Company documents"
        desc="Owners, People admins and managers with a team issue the company's documents. Yours are in My documents."
      />
    </Page>
  )
}

function IssuersPage() {
  const register = useRegister()
  const [isSending, setSending] = useState(false)
  return (
    <Page>
      <PageHeader
        title="Company documents"
        desc="Every letter and file the company has issued, each with its own reference number."
        primary={{ icon: Send, label: 'Send a file', onClick: () => setSending(true), tour: 'docs-send' }}
      />
      <IssuedRegister register={register} />
      <SendFileDialog
        open={isSending}
        onClose={() => setSending(false)}
        onSent={() => void register.reload()}
      />
    </Page>
  )
}
