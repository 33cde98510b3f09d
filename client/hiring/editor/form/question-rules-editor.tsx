/*
 * Edits the rules of one question, each made of a condition, an outcome and a reason for the
 * reviewers. QuestionRulesEditor owns the list and turns each edit into a new question for
 * onChange; RuleBlock edits one rule and reports it whole. The condition itself is left to
 * RuleCondition, which picks an input to suit the kind of question.
 */
import { Ban, Plus, StickyNote, X } from 'lucide-react'
import type { JobQuestion, QuestionRule } from '../../../../model/hiring/job'
import { Button } from '../../../ui/button'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { FormInput, FormTextArea } from '../../../ui/form/form-entries'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { firstCondition, rulesOf } from './question-rules'
import { RuleCondition } from './rule-condition'

/**
 * Caps what can be added: the Add button goes once there are four rules. A longer list would still
 * be shown in full.
 */
const MOST = 4

interface QuestionRulesEditorProps {
  question: JobQuestion
  onChange(question: JobQuestion): void
}

/** Which answers rule somebody out, or are to be seen by reviewers. */
export function QuestionRulesEditor({ question, onChange }: QuestionRulesEditorProps) {
  const rules = rulesOf(question)
  const setRules = (next: QuestionRule[]) => {
    // Every edit moves the question to the rules list, even one that came with a single knockout.
    // That old field must go at the same time: if it stayed, removing the last rule would bring it
    // back, since rulesOf falls back on it when there is no list.
    const { knockout: _old, rules: _before, ...others } = question
    onChange(next.length ? { ...others, rules: next } : others)
  }
  // Rules have no id, so their place in the list serves as key and as address. The methods with
  // and toSpliced return new arrays, which leaves the question's own list untouched. A new rule
  // starts with a condition that suits the kind and a blank reason.
  return (
    <section data-tour="hf-knockout" className="rounded-md border border-line p-4">
      <header className="flex items-center gap-3">
        <Ban aria-hidden="true" className="size-4 shrink-0 text-muted" />
        <div className="min-w-0 grow">
          <h3 className="font-medium text-sm">Rules</h3>
          <p className="text-compact text-muted">
            Answers that rule someone out, or that reviewers should see.
          </p>
        </div>
        {rules.length < MOST && (
          <Button
            variant="outline"
            size="sm"
            onClick={() => setRules([...rules, { when: firstCondition(question), reason: '' }])}
          >
            <Plus />
            Add
          </Button>
        )}
      </header>
      {rules.map((rule, at) => (
        <RuleBlock
          key={at}
          rule={rule}
          question={question}
          onChange={next => setRules(rules.with(at, next))}
          onRemove={() => setRules(rules.toSpliced(at, 1))}
        />
      ))}
    </section>
  )
}

interface RuleBlockProps {
  rule: QuestionRule
  question: JobQuestion
  onChange(rule: QuestionRule): void
  onRemove(): void
}

function RuleBlock({ rule, question, onChange, onRemove }: RuleBlockProps) {
  const { flag, reason, note } = rule
  // The note box depends on the note being present, not on its having text, so it stays open when
  // the text is cleared. It has a row for each 70 characters, from 1 to 3: 100 characters give 2
  // rows, 250 would need 4 and get 3, and an empty note gets 1. Rules made with Add have no note
  // and so no box.
  return (
    <div className="mt-4 grid gap-3 border-line border-t pt-4">
      <div className="flex items-center gap-2 text-sm">
        If
        <div className="min-w-0 grow">
          <RuleCondition
            when={rule.when}
            question={question}
            onChange={when => onChange({ ...rule, when })}
          />
        </div>
        <button type="button" aria-label="Remove rule" className={ICON_BUTTON} onClick={onRemove}>
          <X />
        </button>
      </div>
      <div className="flex items-center gap-2 text-sm">
        Then
        <ChoicePills
          label="Then"
          size="sm"
          items={[
            ['out', 'Turn down'],
            ['flag', 'Flag only'],
          ]}
          value={flag ? 'flag' : 'out'}
          onChange={does => {
            // Turning down is the absence of the flag, so choosing it removes the key instead of
            // storing false.
            const { flag: _before, ...others } = rule
            onChange(does === 'flag' ? { ...others, flag: true } : others)
          }}
        />
      </div>
      <FormInput
        value={reason}
        maxLength={120}
        aria-label="What reviewers see"
        placeholder="What reviewers see (e.g. Can't work Fridays)"
        onChange={text => onChange({ ...rule, reason: text })}
      />
      {note !== undefined && (
        <div className="rounded-md bg-surface p-3">
          <div className="flex gap-2">
            <StickyNote aria-hidden="true" className="mt-1 size-4 shrink-0 text-muted" />
            <FormTextArea
              rows={Math.min(3, Math.ceil(note.length / 70) || 1)}
              maxLength={300}
              value={note}
              aria-label="Note"
              className="min-h-0 border-0 p-0"
              onChange={text => onChange({ ...rule, note: text })}
            />
          </div>
          <p className="mt-1 text-compact text-muted">
            A note for whoever edits this job. Reviewers never see it.
          </p>
        </div>
      )}
    </div>
  )
}
