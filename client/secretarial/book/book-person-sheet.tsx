/*
 * A modal form adds somebody to the company book or edits somebody already in it, and can offer to
 * take them out. One draft in the form's state feeds the controls: each edit merges a part into
 * it, and saving sends the whole draft to `cosec.person.save`. The person the server answers with
 * goes to `onSaved`, then the sheet is closed through `onClose`. An id on the person given decides
 * between adding and editing, and with that the title, the button, the colleague picker and the
 * removal.
 */
import { type ComponentProps, useState } from 'react'
import { toast } from 'sonner'
import type { BookPerson } from '../../../model/secretarial/book'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { PersonField } from '../../ui/pickers/person-field'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { draftOf, useCosecDirectory } from './directory'

interface PersonFormProps {
  /** somebody in the book, or what is known of somebody new */
  person: Partial<BookPerson>
  /**
   * Gets the server's answer, not the draft, so the id of somebody new can be read from it.
   */
  onSaved(person: BookPerson): void
  /** only where it is given can people be taken out of the book */
  onRemoved?: () => void
  /** why this person has to stay in it */
  locked?: string | undefined
  onClose(): void
}

interface BookPersonSheetProps extends PersonFormProps {
  open: boolean
  title?: string
}

/**
 * Without a `title`, a person with an id gives "Edit details" and `{}` gives "Add to the company
 * book". All props but `open` and `title` go on to the form.
 */
export const BookPersonSheet = ({ open, title, ...form }: BookPersonSheetProps) => (
  <FormModal
    wide
    open={open}
    onClose={form.onClose}
    title={title ?? (form.person.id ? 'Edit details' : 'Add to the company book')}
    desc="As on their NID or passport. Form XII and the registers print these."
  >
    <PersonForm {...form} />
  </FormModal>
)

/**
 * Taken from the save call, so the form can't hold a shape that the call doesn't accept. The id is
 * optional because somebody new has none yet.
 */
type Draft = Parameters<typeof saveBookPerson>[0]
const saveBookPerson = (draft: Omit<BookPerson, 'id'> & { id?: string }) => rpc('cosec.person.save', draft)

/**
 * The button stays disabled until the trimmed name has two characters: " A " isn't enough. Removal
 * needs both an id and `onRemoved`.
 */
function PersonForm({ person, onSaved, onRemoved, locked, onClose }: PersonFormProps) {
  // The defaults come first, so whatever `person` holds wins over them: a company stays a company,
  // and `{}` starts as a Bangladeshi person. This is read once, when the form mounts; a later
  // change of the prop doesn't reach the draft.
  const [draft, setDraft] = useState<Draft>({
    name: '',
    kind: 'person',
    nationality: 'Bangladeshi',
    ...person,
  })
  const saving = useSaving()
  // Spreads the draft of this render, so changes that belong together go in one call. A second
  // call in the same event would start from the same old draft and drop the first.
  const change = (part: Partial<Draft>) => setDraft({ ...draft, ...part })
  // Binds a text control to one key of the draft. A missing value reads as '' so that the input
  // stays controlled from the start.
  const entry = (key: TextKey) => ({
    value: draft[key] ?? '',
    maxLength: LONGEST[key],
    onChange: (text: string) => change({ [key]: text }),
  })
  // Switching the kind only hides fields. What was typed for the other kind stays in the draft and
  // shows again on switching back.
  const isCompany = draft.kind === 'company'
  return (
    <DialogForm
      {...saving}
      label={person.id ? 'Save' : 'Add'}
      disabled={draft.name.trim().length < 2}
      aside={person.id && onRemoved && <Removal person={draft} locked={locked} onRemoved={onRemoved} />}
      onSave={() =>
        saving.save(
          () => saveBookPerson(draft),
          saved => {
            // The caller takes the person over while the sheet is still open; closing comes last.
            onSaved(saved)
            onClose()
          },
        )
      }
      onClose={onClose}
    >
      {!person.id && <ColleagueField draft={draft} onChange={change} />}
      <ChoicePills
        label="Who it is"
        items={[
          ['person', 'A person'],
          ['company', 'A company'],
        ]}
        value={isCompany ? 'company' : 'person'}
        onChange={kind => change({ kind })}
      />
      <Field label={isCompany ? 'Company name' : 'Full name'}>
        <FormInput {...entry('name')} />
      </Field>
      {isCompany ? (
        <Field label="Representative" hint="Appointed by their board to attend and vote (Act s.86).">
          <FormInput {...entry('rep')} />
        </Field>
      ) : (
        <div className="grid gap-4 sm:grid-cols-[160px_minmax(0,1fr)]">
          <Field label="Written as">
            <FormSelect
              placeholder="Choose"
              options={RELATIONS}
              value={draft.relation ?? ''}
              onChange={relation => change({ relation: relation as BookPerson['relation'] & string })}
            />
          </Field>
          <Field label="Father's or husband's name">
            <FormInput {...entry('father')} />
          </Field>
        </div>
      )}
      <Field label="Address">
        <FormTextArea {...entry('address')} rows={2} />
      </Field>
      {!isCompany && (
        <Pair>
          <Field label="Nationality">
            <FormInput {...entry('nationality')} />
          </Field>
          <Field label="Occupation">
            <FormInput {...entry('occupation')} />
          </Field>
        </Pair>
      )}
      <Pair>
        <Field label="Email" hint="Notices and circulars can be emailed.">
          <FormInput {...entry('email')} type="email" />
        </Field>
        <Field label="Phone">
          <FormInput {...entry('phone')} type="tel" />
        </Field>
      </Pair>
      {!isCompany && (
        <Field label="Other directorships" optional hint="The register of directors lists them (Act s.115).">
          <FormInput {...entry('otherDirs')} />
        </Field>
      )}
    </DialogForm>
  )
}

/**
 * The longest text for each field, in characters. `address` has no limit but must be listed, since
 * these keys are the ones that `entry` accepts.
 */
const LONGEST = {
  name: 160,
  rep: 160,
  father: 160,
  address: undefined,
  nationality: 60,
  occupation: 120,
  email: 200,
  phone: 40,
  otherDirs: 600,
}
/**
 * A further text field needs a line in LONGEST before `entry` takes its key.
 */
type TextKey = keyof typeof LONGEST

/**
 * Pairs of the value kept in the draft and the label shown for it.
 */
const RELATIONS = [
  ['son of', 'Son of'],
  ['daughter of', 'Daughter of'],
  ['wife of', 'Wife of'],
] as const

/**
 * One column on narrow screens, two from the `sm` breakpoint. The class comes after the spread, so
 * a `className` passed in has no effect.
 */
const Pair = (props: ComponentProps<'div'>) => <div {...props} className="grid gap-4 sm:grid-cols-2" />

interface ColleagueFieldProps {
  draft: Draft
  /**
   * Merged into the draft: keys that are left out keep what the form has.
   */
  onChange(part: Partial<Draft>): void
}

/** Takes over what the directory knows. Nobody joins the book twice. */
function ColleagueField({ draft, onChange }: ColleagueFieldProps) {
  const directory = useCosecDirectory()
  // The list is also empty while nothing has loaded. The form works without this field, as
  // everything can be typed.
  if (!directory.length) return null
  const choose = (id: string) => {
    const colleague = directory.find(one => one.id === id)
    // An id that the directory doesn't have only undoes the link; the name and email already in
    // the form stay.
    if (!colleague) return onChange({ personId: '' })
    // Email and occupation are held back because they are merged by their own rules; kind, id and
    // name simply replace what the draft has.
    const { email, occupation, ...known } = draftOf(colleague)
    // The directory's email wins unless it is empty, while an occupation already in the draft wins
    // over the title. With "Engineer" typed, an Accountant stays "Engineer"; with nothing there,
    // it becomes "Service (Accountant)".
    onChange({ ...known, email: email || draft.email, occupation: draft.occupation || occupation })
  }
  // Colleagues with a `bookId` stay in the list with a reason beside them, so that searching for
  // them explains why they can't be added.
  return (
    <Field
      label="Someone already in People"
      hint="Picks their name and email from the Directory. Add the rest from their NID."
    >
      <PersonField
        people={directory.map(({ id, name, title, bookId }) => ({
          id,
          name,
          title,
          ...(bookId && { whyNot: 'Already in the book' }),
        }))}
        anyone="Not in the Directory (type below)"
        placeholder="Not in the Directory (type below)"
        value={draft.personId ?? ''}
        onChange={choose}
      />
    </Field>
  )
}

interface RemovalProps {
  /**
   * The draft, so the question names the person as the form now has them, saved or not.
   */
  person: Draft
  /**
   * A text here takes the place of the button.
   */
  locked: string | undefined
  onRemoved(): void
}

function Removal({ person: { id = '', name }, locked, onRemoved }: RemovalProps) {
  const { ask, dialog } = useConfirmDelete()
  // Comes after the hook, because hooks have to run in the same order on each render, locked or
  // not.
  if (locked) return <p className="mr-auto max-w-[30ch] self-center text-compact text-muted">{locked}</p>
  // Only opens the question. The request is in `run`, and the toast and `onRemoved` wait in
  // `onDone`.
  const askFirst = () =>
    ask({
      title: `Remove ${name || 'them'} from the company book?`,
      body: 'Use this for someone added by mistake or twice. They leave Everyone in the book and the pickers. Nothing they signed or hold is touched: anyone in a register stays.',
      kept: "The company's audit log keeps who removed them and when.",
      action: 'Remove from the book',
      run: () => rpc('cosec.person.remove', id),
      // `onClose` isn't known here, so closing the sheet after a removal is up to the caller's
      // `onRemoved`.
      onDone: () => {
        toast.success(`${name || 'They'} left the company book.`)
        onRemoved()
      },
    })
  return (
    <>
      <Button variant="ghost" className="mr-auto text-bad" onClick={askFirst}>
        Remove from the book
      </Button>
      {dialog}
    </>
  )
}
