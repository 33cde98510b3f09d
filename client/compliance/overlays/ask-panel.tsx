/*
 * Asks colleagues and outsiders for a document, an action or an answer that a task needs, or adds
 * people to a request that exists already. Colleagues are ticked in a list and outsiders typed as
 * addresses; both are merged into one list of people, which decides the button's words, whether it
 * can be pressed and what is sent. When `addTo` is given, the fields of the request are hidden and
 * only the people go to the server. After sending, the panel closes and the task opens.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { mayIn } from '../../../model/compliance/boot'
import {
  type Asked,
  type ComplianceRequest,
  REQUEST_TYPES,
  type RequestType,
} from '../../../model/compliance/request'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Avatar } from '../../ui/avatar'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormRow } from '../../ui/form/form-row'
import { InfoPopover } from '../../ui/form/info-popover'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { NotLoaded } from '../../ui/not-loaded'
import { TickList } from '../../ui/pickers/tick-list'
import { toastEmailed } from '../../ui/toast-emailed'
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { ASK_TOUR } from '../panel-tours'
import type { AskBeginning } from './overlay'
import { PanelForm } from './panel-form'
import { parseEmailList } from './parse-email-list'

interface AskPanelProps {
  task: string
  /** a request that more people are asked for the same */
  addTo: ComplianceRequest | undefined
  /**
   * Read on the first render only, to prefill the question, the details and the people.
   */
  begins: AskBeginning | undefined
  onClose(): void
}

/**
 * Label and placeholder of the question field by type. The Record makes the compiler demand an
 * entry here for each new request type.
 */
const WORDS: Record<RequestType, [label: string, placeholder: string]> = {
  Document: ['Which document', 'e.g. Signed board resolution (PDF)'],
  Action: ['What should they do', 'e.g. Sign the share certificates at the office'],
  Answer: ['Your question', 'e.g. Which bank account received the July payments?'],
}

/** Asks colleagues, or people outside, for what a task needs. */
export function AskPanel({ task: id, addTo, begins, onClose }: AskPanelProps) {
  const { boot, openTask } = useCompliance()
  // May find nothing. Only the line under the title uses it, and then shows no name; sending
  // relies on the id.
  const task = boot.tasks.find(one => one.id === id)
  // Not used when adding to a request, which has its own question and day already. `each` starts
  // as true and can be changed only once more than one person is chosen, so a request to a single
  // person goes out with the value it last had.
  const [asked, setAsked] = useState({
    type: 'Document' as RequestType,
    ask: begins?.ask ?? '',
    detail: begins?.detail ?? '',
    due: '',
    each: true,
  })
  const change = (next: Partial<typeof asked>) => setAsked(now => ({ ...now, ...next }))
  const [picked, setPicked] = useState(begins?.people ?? [])
  const [outside, setOutside] = useState('')
  // Worked out anew on each render, so the addresses and the complaint follow the typing. `wrong`
  // is an entry that isn't an address, and it blocks sending even when other people are fine.
  const { addresses, wrong } = parseEmailList(outside)
  // Colleagues go by id under `person`, outsiders by address under `email`. Two ticked colleagues
  // and one typed address make three entries, and the button offers to send to 3 people.
  const people: Asked[] = [...picked.map(person => ({ person })), ...addresses.map(email => ({ email }))]
  const saving = useSaving()
  const [label, placeholder] = WORDS[asked.type]

  // Two calls share one save: adding sends the id of the request and the people, while a new
  // request also carries its question, details, day, `each` and the task.
  const send = () =>
    saving.save(
      () =>
        saved(
          addTo
            ? rpc('legacy:apiKxReqAdd', addTo.id, people)
            : rpc('legacy:apiKxAsk', { ...asked, task: id, people }),
        ),
      () => {
        // A single outside address is enough to switch to the toast for emails; with colleagues
        // only it is the plain one.
        const tell = addresses.length ? toastEmailed : toast.success
        tell(`Sent to ${plural(people.length, 'person', 'people')}. You’ll hear when they reply.`)
        onClose()
        openTask(id, 'ups')
      },
    )
  // Sending needs at least one person and no faulty address. The question is checked only for a
  // new request, because the draft stays empty when people are added to an existing one.
  return (
    <PanelForm
      title="Ask someone"
      desc={addTo ? `Add people to: ${addTo.ask}` : `On: ${task?.t ?? ''}`}
      tour={ASK_TOUR}
      {...saving}
      disabled={!people.length || Boolean(wrong) || (!addTo && !asked.ask.trim())}
      label={people.length ? `Send to ${plural(people.length, 'person', 'people')}` : 'Choose who to ask'}
      busyLabel="Sending…"
      stepTour="ask-send"
      info={
        <InfoPopover label="When they're reminded">
          Each person hears of it now, then the day before, on the day, and every 2 days while late. You hear
          when they reply.
        </InfoPopover>
      }
      onSave={send}
      onClose={onClose}
    >
      {!addTo && (
        <div data-tour="ask-what">
          <FormRow label="What do you need?">
            <ChoicePills
              label="What do you need?"
              items={Object.entries(REQUEST_TYPES) as [RequestType, string][]}
              value={asked.type}
              onChange={type => change({ type })}
            />
          </FormRow>
          <FormRow label={label} htmlFor="ask-what">
            <FormInput
              id="ask-what"
              maxLength={160}
              placeholder={placeholder}
              value={asked.ask}
              onChange={ask => change({ ask })}
            />
          </FormRow>
          <FormRow label="Details (optional)" htmlFor="ask-detail">
            <FormTextArea
              id="ask-detail"
              placeholder="Anything that helps them get it right first time"
              value={asked.detail}
              onChange={detail => change({ detail })}
            />
          </FormRow>
          <FormRow label="Needed by (optional)" htmlFor="ask-due">
            <DateInput
              id="ask-due"
              min={boot.today}
              value={asked.due}
              onChange={due => change({ due })}
              className="max-w-52"
            />
          </FormRow>
        </div>
      )}
      <div data-tour="ask-who">
        <FormRow label="Who in the company">
          <Colleagues
            known={addTo?.people.flatMap(({ person }) => person ?? []) ?? []}
            picked={picked}
            onPick={setPicked}
          />
        </FormRow>
        {mayIn(boot, 'outside') && (
          <FormRow
            label="People outside the company"
            htmlFor="ask-outside"
            info="Emails, comma separated. They get a private link that opens only this request. They can upload, but see nothing else."
            hint={wrong && <span className="text-bad">"{wrong}" is not an email address.</span>}
          >
            <FormTextArea
              id="ask-outside"
              rows={2}
              inputMode="email"
              spellCheck={false}
              placeholder="karim@auditfirm.com, salma@lawyers.com"
              value={outside}
              onChange={setOutside}
            />
          </FormRow>
        )}
      </div>
      {!addTo && people.length > 1 && (
        <FormRow label="Who needs to respond">
          <ChoicePills
            label="Who needs to respond"
            items={[
              ['each', 'Each person'],
              ['any', 'Any one of them'],
            ]}
            value={asked.each ? 'each' : 'any'}
            onChange={who => change({ each: who === 'each' })}
          />
        </FormRow>
      )}
    </PanelForm>
  )
}

interface ColleaguesProps {
  /** asked already */
  known: string[]
  /**
   * Held by the panel, so the ticks outlive a reload of this list.
   */
  picked: string[]
  /**
   * Receives the whole new selection, not just the person who was toggled.
   */
  onPick(people: string[]): void
}

/**
 * Lists the people of the company to tick. `known` comes from the request being added to:
 * outsiders have no `person` there, so the flatMap drops them, and one colleague plus one address
 * leave a single id.
 */
function Colleagues({ known, picked, onPick }: ColleaguesProps) {
  const { me } = useCompliance().boot
  const { data, error, reload } = useLoaded(() => rpc('people.dir'), [], {
    live: false,
    seenAs: 'people.dir',
  })
  // Stands in both while the directory loads and after it failed, with a way to try again. The
  // rest of the panel stays usable meanwhile.
  if (!data) return <NotLoaded error={error} retry={reload} rows={3} compact />
  // Oneself and those already asked are left out, so neither can be picked by hand. The search
  // covers name and job title. Toggling builds a new array and leaves `picked` untouched, as it is
  // the panel's state.
  return (
    <TickList
      items={data.filter(({ id }) => id !== me.id && !known.includes(id))}
      keyOf={({ id }) => id}
      textOf={({ name, jobTitle }) => `${name} ${jobTitle}`}
      isPicked={({ id }) => picked.includes(id)}
      onToggle={({ id }) => onPick(picked.includes(id) ? picked.filter(one => one !== id) : [...picked, id])}
      searchLabel="Find a colleague"
      nobody={search => (search ? `Nobody is called “${search}”.` : 'Nobody else works here yet.')}
      className="max-h-56"
    >
      {({ id, name, jobTitle }) => (
        <>
          <Avatar id={id} name={name} size={26} />
          <span className="min-w-0 truncate">
            {name}
            {jobTitle && <span className="text-muted"> · {jobTitle}</span>}
          </span>
        </>
      )}
    </TickList>
  )
}
