/*
 * Lists the requests of a task, takes new updates with attachments and people to tell, and shows
 * the activity so far. Requests and file records come from the shared boot data, while activity
 * comes with the task detail loaded by the sheet. For that reason both RequestCard and PostBox are
 * given `reload`, which fetches the activity again after a change. PostBox keeps its draft to
 * itself until the post has succeeded.
 */
import { Paperclip } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { mayIn, type TaskActivity } from '../../../model/compliance/boot'
import type { ComplianceTask } from '../../../model/compliance/task'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { useTypingSaved } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { FilterChip } from '../../ui/form/filter-chip'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { LinkButton } from '../../ui/form/link-button'
import { useFilePicker } from '../../ui/form/use-file-picker'
import { useSaving } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { FileChip } from '../files/file-chip'
import { PROOF_TYPES, useProofUpload } from '../files/upload-button'
import { Initials } from '../kit/initials'
import { momentDay } from '../kit/moment-day'
import { Hint, SectionLabel } from '../kit/section-label'
import { RequestCard } from './request-card'
import type { OpenedTask } from './use-task-detail'

/** What people are asked for on a task, and what they say about it. */
export function UpdatesTab({ task, detail }: { task: ComplianceTask; detail: OpenedTask }) {
  const { boot, setOverlay } = useCompliance()
  // Decides the "Ask someone" link and its explanation, and also which sentence stands in for an
  // empty list.
  const mayAsk = mayIn(boot, 'ask')
  const requests = boot.reqs.filter(request => request.task === task.id)
  // Used twice to put open requests first while each half keeps its order: A closed, B open, C
  // open is shown as B, C, A.
  const isOpen = ({ st }: { st: string }) => st === 'Open'
  // Until there is data, NotLoaded takes the place of the activity and offers a retry. "Nothing
  // posted yet" needs loaded data with an empty list, so loading is never mistaken for silence.
  const { data, error, reload } = detail
  return (
    <>
      <SectionLabel
        tour="ts-reqs"
        aside={
          mayAsk && (
            <LinkButton onClick={() => setOverlay({ kind: 'ask', task: task.id })}>+ Ask someone</LinkButton>
          )
        }
        info={
          mayAsk &&
          'Need a document, a signature or an answer from someone? Ask them here. They get an email with a private link and their upload lands in this task.'
        }
      >
        Requests
      </SectionLabel>
      {!requests.length && (
        <Hint>{mayAsk ? 'No requests yet.' : 'No one has been asked for anything on this task.'}</Hint>
      )}
      {[...requests.filter(isOpen), ...requests.filter(request => !isOpen(request))].map(request => (
        <RequestCard key={request.id} request={request} onDone={reload} />
      ))}
      <SectionLabel tour="ts-post">Post an update</SectionLabel>
      <PostBox task={task.id} onPosted={reload} />
      <SectionLabel>Activity</SectionLabel>
      {!data && <NotLoaded error={error} retry={reload} rows={3} compact />}
      {data?.ups.length === 0 && <Hint>Nothing posted yet.</Hint>}
      <ol className="space-y-4">
        {data?.ups.map(activity => (
          <Activity key={activity.id} activity={activity} />
        ))}
      </ol>
    </>
  )
}

/**
 * Gathers text, file ids and colleagues for one post. Blank text alone can't be posted, but a file
 * without any text can.
 */
function PostBox({ task, onPosted }: { task: string; onPosted(): void }) {
  const { boot } = useCompliance()
  const [text, setText] = useState('')
  // Ids of files that were uploaded as soon as they were attached; posting only refers to them.
  // The upload callback adds to the latest list, so several uploads finishing close together don't
  // overwrite one another. A chip appears once boot.files knows the id.
  const [files, setFiles] = useState<string[]>([])
  // Ids of the colleagues picked to be told; clicking a chip again takes its id out.
  const [told, setTold] = useState<string[]>([])
  const { busy, error, save } = useSaving()
  const typingSaved = useTypingSaved()
  const {
    isBusy: isUploading,
    isSending,
    sent,
    upload,
  } = useProofUpload({ task, doc: '', step: -1, quiet: true }, id => setFiles(now => [...now, id]))
  const { pick, picker } = useFilePicker(PROOF_TYPES, upload)
  // Empty without the right to notify, which also removes the whole "Tell" row. The reader is left
  // out, having written the update.
  const colleagues = mayIn(boot, 'notify') ? boot.team.filter(({ id }) => id !== boot.me.id) : []
  // The first function sends the draft, the second runs with the answer. Clearing happens only in
  // the second, so a failed post keeps text, files and picks for another try.
  const post = () =>
    save(
      () => saved(rpc('legacy:apiKxPost', { task, text, files, notify: told })),
      ({ notified }) => {
        // Names whom the answer lists as notified, not whom the reader picked: with two picked and
        // one id returned, the message has one name. With no names it is a plain "Posted."
        const names = boot.team.filter(({ id }) => notified.includes(id)).map(({ name }) => name)
        toast.success(names.length ? `Posted. ${names.join(', ')} told.` : 'Posted.')
        typingSaved()
        setText('')
        setFiles([])
        setTold([])
        // The new post is not added by hand; it shows up when the activity has been loaded again.
        onPosted()
      },
    )
  return (
    <div className="grid gap-3">
      <FormTextArea
        aria-label="Update"
        placeholder="What happened, what’s next, or a question for the team"
        value={text}
        onChange={setText}
      />
      {files.length > 0 && (
        <div className="flex flex-wrap gap-2">
          {boot.files
            .filter(({ id }) => files.includes(id))
            .map(file => (
              <FileChip key={file.id} file={file} />
            ))}
        </div>
      )}
      {colleagues.length > 0 && (
        <div className="flex flex-wrap items-center gap-1.5 text-compact text-muted">
          Tell:
          {colleagues.map(({ id, name }) => (
            <FilterChip
              key={id}
              on={told.includes(id)}
              onClick={() =>
                setTold(now => (now.includes(id) ? now.filter(one => one !== id) : [...now, id]))
              }
            >
              {firstName(name)}
            </FilterChip>
          ))}
        </div>
      )}
      {told.length > 0 && <Hint>They hear of your update and follow this task from now on.</Hint>}
      <FormError error={error} />
      <div className="flex items-center gap-2">
        {mayIn(boot, 'upload') && (
          <Button variant="ghost" disabled={isUploading} onClick={pick}>
            <Paperclip />
            {isSending ? `Uploading ${sent}` : 'Attach'}
          </Button>
        )}
        {picker}
        <Button className="ml-auto" disabled={busy || (!text.trim() && !files.length)} onClick={post}>
          {busy ? 'Posting…' : told.length ? `Post and notify ${told.length}` : 'Post'}
        </Button>
      </div>
    </div>
  )
}

/**
 * One entry of the activity. Anything other than a post is muted, and an entry without a person is
 * shown under the app's own name. The notified names are printed as they come, unlike the ids
 * PostBox gets back and has to look up.
 */
function Activity({ activity }: { activity: TaskActivity }) {
  const { boot } = useCompliance()
  const { kind, by, at, text, files, notified } = activity
  // The entry keeps ids, and a removed file no longer has a record to match. Three ids with one
  // record left give one chip and a single "File removed", however many are gone.
  const kept = boot.files.filter(({ id }) => files.includes(id))
  return (
    <li className={mergeClasses('flex gap-3 text-sm', kind !== 'post' && 'text-muted')}>
      <Initials name={by || 'KX'} />
      <div className="min-w-0 grow">
        <p>
          <strong className="font-medium">{by || 'VexoKX'}</strong>
          <span className="text-compact text-muted"> · {momentDay(at)}</span>
        </p>
        {text && <p className="whitespace-pre-line break-words">{text}</p>}
        {files.length > 0 && (
          <p className="mt-1 flex flex-wrap gap-1.5">
            {kept.map(file => (
              <FileChip key={file.id} file={file} />
            ))}
            {kept.length < files.length && <em className="text-compact">File removed</em>}
          </p>
        )}
        {notified.length > 0 && <p className="text-compact text-muted">Notified {notified.join(', ')}</p>}
      </div>
    </li>
  )
}
