/*
 * Lists the latest updates of a project and lets those who may post write one, with a health value
 * and files, or have a first version drafted. Text, health and attachments are held by
 * ProjectUpdates and not by the composer, so closing the composer doesn't lose them. Drafting
 * fills these fields and opens the composer; posting sends them, clears up and fetches the project
 * again. The composer and the health choice just report changes upwards.
 */
import { WandSparkles } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { colorDot } from '../../../model/label-colors'
import type { ProjectsBoot } from '../../../model/projects/boot'
import {
  HEALTH_VALUES,
  type Health,
  type ProjectDetail,
  type ProjectUpdate,
} from '../../../model/projects/project'
import { findById } from '../../core/find-by-id'
import { rpc } from '../../core/rpc'
import { useDraft } from '../../core/use-draft'
import { Button } from '../../ui/button'
import { MessageFiles } from '../../ui/files/message-files'
import { useAttachments } from '../../ui/form/use-attachments'
import { TextArea } from '../../ui/input'
import { useLeaveGuard } from '../../ui/leave-guard'
import { mergeClasses } from '../../ui/merge-classes'
import { TONES } from '../../ui/tones'
import { useFocusHeir } from '../../ui/use-focus-heir'
import { uploadForWork } from '../item/item-attachments'
import { agoLabel } from '../lib/day-words'
import { HEALTH } from '../lib/names'
import { HealthBadge } from './health-badge'
import { SectionHeading } from './section-heading'
import { useFormSave } from './use-form-save'

interface ProjectUpdatesProps {
  boot: ProjectsBoot
  project: ProjectDetail
  refresh(): Promise<void>
}

/**
 * The list takes the first ones as they come without sorting, so project.updates has to hold the
 * newest first for these to be the latest.
 */
const MOST_SHOWN = 8

export function ProjectUpdates({ boot, project, refresh }: ProjectUpdatesProps) {
  const { id, updates, canPost } = project
  const [isWriting, setWriting] = useState(false)
  // The key holds the project's id, so that text begun for one project doesn't turn up in another.
  const { text: body, setText: setBody } = useDraft(`pj.update.${id}`)
  // Unlike the text, this is plain component state: it outlasts closing the composer but not the
  // component.
  const [health, setHealth] = useState<Health>('on_track')
  const attachments = useAttachments(uploadForWork)
  // The guard is on while the composer is open and holds something: text beyond spaces, or an
  // attachment. An opened but blank composer lets people go without a question.
  useLeaveGuard(isWriting && (body.trim() !== '' || attachments.any))
  // Drafting and posting each have their own busy flag and error words, so a running draft blocks
  // the draft button and not the Post button.
  const drafting = useFormSave("Couldn't draft it.")
  const posting = useFormSave('Not posted.')

  // The body and health in the callback are the ones from the reply and hide the state of the same
  // name. Nothing is posted at this point; the text lands in the composer, to be changed or
  // cancelled.
  const draft = () =>
    drafting.save(
      () => rpc('projects.update.draft', id),
      ({ body, health }) => {
        setBody(body)
        setHealth(health)
        setWriting(true)
      },
    )
  // Attachments were uploaded earlier through useAttachments, so the post carries just their ids.
  const post = () =>
    posting.save(
      () =>
        rpc(
          'projects.update.post',
          id,
          health,
          body,
          attachments.files.map(({ id }) => id),
        ),
      () => {
        setWriting(false)
        // Needed as well as closing: the text lives outside the composer, and the posted words
        // would otherwise stand there when it is opened again. The same holds for the attachments.
        setBody('')
        attachments.clear()
        // The new update isn't added to the list here. It appears when refresh brings a project
        // whose updates include it.
        void refresh()
        toast.success('Posted. The lead and members were told.')
      },
    )
  return (
    <section data-tour="pp-updates" aria-label="Updates">
      <SectionHeading title="Updates">
        {canPost && !isWriting && (
          <>
            <Button size="sm" variant="ghost" disabled={drafting.busy} onClick={() => void draft()}>
              <WandSparkles /> Draft one for me
            </Button>
            <Button size="sm" variant="outline" onClick={() => setWriting(true)}>
              Write
            </Button>
          </>
        )}
      </SectionHeading>
      {isWriting && (
        <UpdateComposer
          body={body}
          onBody={setBody}
          health={health}
          onHealth={setHealth}
          attachments={attachments}
          busy={posting.busy}
          onCancel={() => setWriting(false)}
          onPost={() => void post()}
        />
      )}
      {!updates.length && !isWriting && (
        <p className="text-muted text-sm">
          No updates yet. A short one every week or two keeps everyone in the picture without a meeting.
        </p>
      )}
      <ul className="grid gap-5">
        {updates.slice(0, MOST_SHOWN).map(update => (
          <PostedUpdate key={update.id} boot={boot} update={update} />
        ))}
      </ul>
    </section>
  )
}

interface UpdateComposerProps {
  body: string
  onBody(text: string): void
  health: Health
  onHealth(health: Health): void
  /**
   * The whole result of the hook is passed down, because the composer needs its drop handlers,
   * chips, picker and busy flag.
   */
  attachments: ReturnType<typeof useAttachments>
  busy: boolean
  /** what is written stays for the next time */
  onCancel(): void
  onPost(): void
}

/**
 * Holds no draft state of its own, so it can be unmounted on cancel without loss. Post stays
 * disabled while the text is blank, while a post is running and while attachments are busy; files
 * without text can't be posted. The drop props sit on the outer box, which makes all of it a
 * target for files.
 */
function UpdateComposer({
  body,
  onBody,
  health,
  onHealth,
  attachments,
  busy,
  onCancel,
  onPost,
}: UpdateComposerProps) {
  const composer = useFocusHeir<HTMLDivElement>()
  return (
    <div
      ref={composer}
      {...attachments.drop}
      className="mb-5 grid gap-3 rounded-lg border border-line bg-card p-4"
    >
      <HealthChoice value={health} onChange={onHealth} />
      <TextArea
        autoFocus
        rows={7}
        aria-label="Update"
        placeholder="What got done, what's next, what's in the way."
        maxLength={10_000}
        value={body}
        onChange={event => onBody(event.target.value)}
      />
      {attachments.chips}
      <div className="flex items-center gap-2">
        {attachments.picker}
        <Button variant="ghost" className="ml-auto" onClick={onCancel}>
          Cancel
        </Button>
        <Button disabled={!body.trim() || busy || attachments.busy} onClick={onPost}>
          Post update
        </Button>
      </div>
    </div>
  )
}

/**
 * A group of toggle buttons where aria-pressed marks the chosen one. A click on the chosen one
 * reports it again and doesn't clear it, so there is always a value. The legend floats so that it
 * stands in line with the buttons and not above them.
 */
const HealthChoice = ({ value, onChange }: { value: Health; onChange(health: Health): void }) => (
  <fieldset className="flex flex-wrap items-center gap-1.5">
    <legend className="float-left mr-2 text-compact text-muted max-sm:w-full max-sm:pb-1">
      How it's going
    </legend>
    {HEALTH_VALUES.map(health => (
      <button
        key={health}
        type="button"
        aria-pressed={health === value}
        onClick={() => onChange(health)}
        className={mergeClasses(
          'hit h-8 rounded-md border border-line px-3 font-medium text-compact text-muted hover:text-foreground',
          health === value && `border-transparent ${TONES[HEALTH[health].tone]}`,
        )}
      >
        {HEALTH[health].name}
      </button>
    ))}
  </fieldset>
)

/**
 * Names of label colours, which colorDot turns into CSS colours. A health value that isn't listed
 * falls back to the off_track bar.
 */
const BARS = { on_track: 'green', at_risk: 'amber', off_track: 'red' }

/**
 * The author's name is looked up among the people first, so a renamed person shows under the
 * present name. The name kept with the update serves when the person isn't in that list.
 */
function PostedUpdate({ boot, update }: { boot: ProjectsBoot; update: ProjectUpdate }) {
  // The percentage shown comes from the snapshot, so an old update keeps its own figure while the
  // project moves on. Without a snapshot both the figure and the diff are left out.
  const { health, authorId, authorName, at, body, files, snapshot } = update
  // The diff is shown as plain text, where asterisks would appear as such: "**3** done" becomes "3
  // done". With no snapshot the whole chain gives undefined, and replaceAll isn't called.
  const diff = snapshot?.diff.replaceAll('*', '')
  return (
    <li className="relative pl-4">
      <span
        aria-hidden="true"
        className="absolute inset-y-0 left-0 w-1 rounded-full"
        style={{ background: colorDot(BARS[health] ?? BARS.off_track) }}
      />
      <p className="flex flex-wrap items-center gap-x-2 gap-y-1 text-compact">
        <HealthBadge health={health} />
        <span className="font-medium">{findById(boot.people, authorId)?.name ?? authorName}</span>
        <span className="text-muted">{agoLabel(at)}</span>
        {snapshot && <span className="num ml-auto text-muted">{snapshot.progress}%</span>}
      </p>
      <p
        data-vexo-outside=""
        className="mt-2 whitespace-pre-wrap text-reading text-sm [overflow-wrap:anywhere]"
      >
        {body}
      </p>
      {files.length > 0 && (
        <div className="mt-2">
          <MessageFiles files={files} />
        </div>
      )}
      {diff && (
        <p data-vexo-outside="" className="mt-2 whitespace-pre-wrap text-muted text-xs">
          {diff}
        </p>
      )}
    </li>
  )
}
