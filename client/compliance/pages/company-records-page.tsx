/*
 * Lists the papers a company has to keep, with the files uploaded for each and a way over to
 * Documents. The page checks the right to the records before it mounts the checklist, and the
 * checklist checks the right to upload for its buttons. The rows are worked out from the shared
 * boot data on each render and no copy is kept, so a change shows as soon as that data changes.
 */
import { ChevronRight, CircleDashed } from 'lucide-react'
import { COMPANY_FILES, companyRecords, mayIn } from '../../../model/compliance/boot'
import { useApp } from '../../core/app-context'
import { CheckCircle } from '../../ui/check-circle'
import { LinkButton } from '../../ui/form/link-button'
import { OutsideText } from '../../ui/outside-text'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { useCompliance } from '../data/use-compliance'
import { FileChip } from '../files/file-chip'
import { dropZone } from '../files/file-drops'
import { UploadButton } from '../files/upload-button'
import { UploadStatusStrip } from '../files/upload-status-strip'
import { EmptyNote, GroupHeading } from '../kit/group-heading'

/** The papers that every company keeps. */
export function CompanyRecordsPage() {
  const { boot } = useCompliance()
  // The button that uses this stands outside the check for the records right, so people who can't
  // see the checklist still get the way to Documents.
  const { go } = useApp()
  return (
    <Page width="read">
      <PageHeader
        title="Company records"
        desc="Upload the papers every company must keep. They're also in Documents."
      />
      <UploadStatusStrip />
      {mayIn(boot, 'records') ? (
        <Checklist />
      ) : (
        <EmptyNote>Your access doesn't include the company records.</EmptyNote>
      )}
      <button
        type="button"
        data-tour="doc-all"
        onClick={() => go('documents.hub', { module: 'compliance' })}
        className="mt-6 flex w-full items-center gap-3 rounded-lg border border-line bg-card px-4 py-3 text-left transition-colors hover:bg-hover"
      >
        <span className="min-w-0 grow">
          <span className="block font-medium text-sm">Every compliance file is in Documents</span>
          <span className="text-compact text-muted">
            Challans, acknowledgements and certificates from tasks, with everything else the company keeps.
          </span>
        </span>
        <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
      </button>
    </Page>
  )
}

/**
 * Mounted only for those with the right to the records, so it doesn't ask for that again.
 * Uploading is a separate right: without it the rows and files stay visible, and just the upload
 * buttons are missing.
 */
function Checklist() {
  const { boot } = useCompliance()
  const { go } = useApp()
  // Only uploaded files make a record count as done, not a matching document. With 5 records, 2 of
  // them with files and a third with only a document, the heading reads "2 of 5", and the third
  // keeps its dashed circle and "Not uploaded yet" beside the link to the document.
  const rows = companyRecords(boot)
  // The record's name is the key of its row and also the doc its uploads are sent with, so two
  // records mustn't share a name. COMPANY_FILES takes the place of a task in that target. The
  // tour's mark goes on the first row alone: place is 0 there, and for the others the attribute is
  // undefined, which React leaves out.
  return (
    <>
      <GroupHeading
        title="Checklist"
        count={`${rows.filter(({ files }) => files.length).length} of ${rows.length}`}
      />
      <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
        {rows.map(({ record, files, document }, place) => (
          <li
            key={record}
            {...dropZone}
            data-tour={place ? undefined : 'doc-records'}
            className="flex items-center gap-3 px-4 py-3 text-sm"
          >
            {files.length ? (
              <CheckCircle checked tone="good" />
            ) : (
              <CircleDashed className="size-5 shrink-0 text-faint" aria-hidden="true" />
            )}
            <span className="min-w-0 grow">
              <span className="font-medium">{record}</span>
              {files.length > 0 && <span className="sr-only">, uploaded</span>}
              <span className="mt-1 flex flex-wrap gap-1.5 text-compact text-muted empty:hidden">
                {files.map(file => (
                  <FileChip key={file.id} file={file} />
                ))}
                {!files.length && 'Not uploaded yet'}
                {document && (
                  <span>
                    In Documents:{' '}
                    <LinkButton onClick={() => go('documents.hub', { id: document.id })}>
                      <OutsideText>{document.title}</OutsideText>
                    </LinkButton>
                  </span>
                )}
              </span>
            </span>
            {mayIn(boot, 'upload') && (
              <UploadButton
                quiet
                label={files.length ? 'Add more' : 'Upload'}
                to={{ task: COMPANY_FILES, doc: record, step: -1 }}
              />
            )}
          </li>
        ))}
      </ul>
    </>
  )
}
