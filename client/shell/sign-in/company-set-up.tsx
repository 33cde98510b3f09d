/*
 * Collects what is needed to found a company and hands it to onFound; it sends nothing itself. The
 * fields share one object, and each render derives the trimmed names, the problem and the
 * completeness from it, so the button and the submit handler follow the same rule. TextField and
 * Chips hold no values of their own but report each change back as plain text. The way out at the
 * bottom returns to the email step.
 */
import { ArrowRight } from 'lucide-react'
import { useState } from 'react'
import type { Founding } from '../../../model/shell/methods'
import { leadsAway } from '../../../model/words'
import { COMPANY_SIZES, HEARD_FROM } from '../../core/sign-in-form'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { FilterChip } from '../../ui/form/filter-chip'
import { Optional } from '../../ui/form/optional'
import { Input } from '../../ui/input'
import { StepTitle, TermsLinks } from './step-parts'
import type { SignIn } from './use-sign-in'

interface CompanySetUpProps {
  signIn: SignIn
  /**
   * Called only with a complete form. Texts typed by hand arrive trimmed, while the role, size and
   * source may be empty.
   */
  onFound(details: Founding): void
}

/** A proven address without a team founds its company here. */
export function CompanySetUp({ signIn, onFound }: CompanySetUpProps) {
  const { address, config, setEmail, backToEmail } = signIn
  // Each field is a string, so one setter serves them all, and an empty one means not filled in or
  // not chosen.
  const [form, setForm] = useState({ name: '', title: '', company: '', size: '', heard: '' })
  const [agreed, setAgreed] = useState(false)
  // Makes the setter for one field. The spread keeps the others, as setForm replaces the whole
  // object.
  const set = (field: keyof typeof form) => (value: string) => setForm({ ...form, [field]: value })
  // Trimmed beside the form and not in it: trimming while typing would swallow the space between
  // two words.
  const [name, company] = [form.name.trim(), form.company.trim()]
  const problem = problemOf(name, form.title, company)
  // Lengths count after trimming, so a single letter between spaces is too short. The role may
  // stay empty, but a problem in its text still holds the form back, unlike the two chip
  // questions, which are never checked.
  const complete = name.length >= 2 && company.length >= 2 && agreed && !problem
  // Emptied first, so the email step doesn't begin with the address that turned out to have no
  // team.
  const startOver = () => {
    setEmail('')
    backToEmail()
  }

  return (
    <form
      className="vkx-stagger"
      onSubmit={event => {
        event.preventDefault()
        // The trimmed values come after the spread and so replace the raw ones from the form.
        if (complete) onFound({ ...form, name, company, title: form.title.trim(), agreed })
      }}
    >
      <StepTitle title="Set up your company">
        Signed in as {address}. You'll be the company's owner.
      </StepTitle>
      <div data-tour="su-company" className="pa-field space-y-4">
        <TextField
          label="Your full name"
          value={form.name}
          onChange={set('name')}
          autoComplete="name"
          autoFocus
        />
        <TextField
          label="Your role"
          optional
          value={form.title}
          onChange={set('title')}
          autoComplete="organization-title"
          placeholder="e.g. Founder, HR lead"
        />
        <TextField
          label="Company name"
          value={form.company}
          onChange={set('company')}
          autoComplete="organization"
          placeholder="e.g. Meghna Trading"
        />
        {problem && (
          <p role="alert" className="text-bad text-compact">
            {problem}
          </p>
        )}
      </div>
      <Chips
        label="How many people work there?"
        options={COMPANY_SIZES}
        value={form.size}
        onChange={set('size')}
      />
      <Chips
        label="How did you hear about VexoKX?"
        options={HEARD_FROM}
        value={form.heard}
        onChange={set('heard')}
      />
      <div className="mt-6 flex items-start gap-2.5 text-compact text-muted">
        <Checkbox
          id="agreed"
          className="mt-0.5"
          checked={agreed}
          onCheckedChange={checked => setAgreed(checked === true)}
        />
        <label htmlFor="agreed">
          I may sign up for this company, and I agree to the <TermsLinks />, including how VexoKX handles my
          team's data.
        </label>
      </div>
      <Button
        type="submit"
        data-tour="si-create"
        className="pa-cta mt-5 h-11 w-full text-reading"
        disabled={!complete}
      >
        <span className="truncate">{company ? `Create ${company.slice(0, 40)}` : 'Create my company'}</span>
        <ArrowRight />
      </Button>
      {config.mode === 'approval' && (
        <p className="mt-3 text-compact text-muted">
          Belvane checks each new company by hand, usually within a few hours. You'll get an email when it's
          ready.
        </p>
      )}
      <p className="mt-8 border-line border-t pt-5 text-compact text-muted">
        <span className="font-medium text-foreground">Was your company expecting you?</span> This email isn't
        on a team yet. If they invited a different address,{' '}
        <button type="button" className="text-foreground underline underline-offset-2" onClick={startOver}>
          use that one instead
        </button>
        .
      </p>
    </form>
  )
}

/** Invitations carry these to people outside. */
function problemOf(name: string, title: string, company: string) {
  // One hit in any of the three texts is enough, and this message goes before the one about
  // commas.
  if ([name, title, company].some(leadsAway))
    return 'Leave web addresses and phone numbers out, and put a space after each full stop.'
  // Commas are refused in the person's name only; a company name may have them. The empty string
  // counts as no problem.
  return name.includes(',') ? 'Leave commas out of your name.' : ''
}

interface TextFieldProps {
  label: string
  value: string
  onChange(value: string): void
  optional?: boolean
  autoComplete: string
  placeholder?: string
  autoFocus?: boolean
}

/**
 * Label, optional and onChange are taken out because the rest is spread last onto the input. Left
 * in, onChange would replace the handler that turns the event into plain text.
 */
function TextField({ label, optional = false, onChange, ...rest }: TextFieldProps) {
  // Ties the label to its input. It is built from autoComplete, so "organization" gives
  // "set-up-organization", and two fields with the same value would share an id.
  const id = `set-up-${rest.autoComplete}`
  return (
    <div>
      <label htmlFor={id} className="mb-1.5 block font-medium text-sm">
        {label}
        {optional && <Optional />}
      </label>
      <Input
        id={id}
        required={!optional}
        maxLength={120}
        className="h-10"
        onChange={event => onChange(event.target.value)}
        {...rest}
      />
    </div>
  )
}

interface ChipsProps {
  label: string
  options: string[]
  value: string
  onChange(value: string): void
}

/**
 * At most one option is chosen, and it can be taken back: with A chosen, pressing A reports an
 * empty string and pressing B reports B. Options serve as keys and are compared by their text, so
 * they must differ from each other.
 */
function Chips({ label, options, value, onChange }: ChipsProps) {
  return (
    <fieldset className="mt-5">
      <legend className="mb-2 font-medium text-sm">
        {label}
        <Optional />
      </legend>
      <div className="flex flex-wrap gap-2">
        {options.map(option => (
          <FilterChip
            key={option}
            on={option === value}
            onClick={() => onChange(option === value ? '' : option)}
            className={option === value ? 'font-medium' : undefined}
          >
            {option}
          </FilterChip>
        ))}
      </div>
    </fieldset>
  )
}
