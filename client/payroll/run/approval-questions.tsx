/*
 * Draws the questions that block a month, one section for each kind of blocker, and leaves out a
 * section where nobody is asked. It keeps no state: each entry shows what is in `answers`, and
 * each change goes up through `onChange` as a whole new set of answers. Amounts stay as typed text
 * here; judging and sending them is left to the functions in approval-answers. Where several
 * people are asked about identity, bonus or department, a select above the list answers for all of
 * them, without overwriting what was said of one.
 */
import type { ReactNode } from 'react'
import { formatTaka } from '../../../model/money-text'
import type { PayrollRun } from '../../../model/payroll/payroll-run'
import { BONUS_KINDS, type BonusKind, grossPay, typedTaka } from '../../../model/payroll/salary-line'
import type { SheetLine } from '../../../model/payroll/salary-month'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { InfoPopover } from '../../ui/form/info-popover'
import { mergeClasses } from '../../ui/merge-classes'
import { VirtualList } from '../../ui/virtual-list'
import { type ApprovalAnswers, bonusLeft, restOfBonusesAs } from './approval-answers'
import { BonusKindInputs, BonusLeft } from './bonus-split-panel'
import { costDeptText } from './cost-dept-text'

interface ApprovalQuestionsProps {
  /**
   * Its blockers decide which sections and rows appear. Answering doesn't remove a row, as that
   * takes a new run.
   */
  run: PayrollRun
  /**
   * By line id, looked up with a blocker's `emp`. There may be no line for somebody, and amounts
   * then count as 0.
   */
  lines: ReadonlyMap<string, SheetLine>
  answers: ApprovalAnswers
  /**
   * Gets the complete answers, not just the part that changed, so the caller can put them in place
   * of the old ones.
   */
  onChange(answers: ApprovalAnswers): void
}

/** What the accounts need to know of a month before it is locked. */
export function ApprovalQuestions({ run, lines, answers, onChange }: ApprovalQuestionsProps) {
  // Keeps the order of the blockers. Somebody with two kinds of question shows up in two sections,
  // once in each.
  const asked = (kind: string) => run.blockers.filter(blocker => blocker.kind === kind)
  const [people, bonuses, funds, depts] = [asked('person'), asked('bonus'), asked('funds'), asked('dept')]
  // Pairs of value and text as the selects take them: the id is what gets stored and sent, the
  // name is what is read.
  const departments = run.depts.map(({ id, name }) => [id, name] as const)
  // Merges one level deep only. Whoever changes one person's entry has to spread the old record of
  // that question first, or everybody else's answers to it are lost. It starts from the answers of
  // this render, so two calls in one event would keep only the second change; put both into one
  // call instead.
  const answer = (change: Partial<ApprovalAnswers>) => onChange({ ...answers, ...change })
  // The most that can go into the gratuity fund for somebody, as `judgeAnswers` refuses a larger
  // part. With gratuity as the usual fund it is also the placeholder of an empty field: for a
  // contribution of 2000 the field hints 2000, and 0 with the provident fund. The hint isn't an
  // answer, so an empty field sends no split for that person.
  const contributionTo = (emp: string) => typedTaka(lines.get(emp)?.amounts.pf ?? 0)
  return (
    <>
      {people.length > 0 && (
        <section>
          <Question
            title="Are they the same person?"
            why="They were typed into Salary and are like somebody on the team. If an owner says that they are one person, they are paid as a colleague alone from their first day on. To answer anew, set their pay profile to Left and back."
          />
          {people.length > 1 && (
            <SameForAll
              label="All who are like one colleague"
              placeholder="Pick who they are"
              options={[
                ['same', 'That colleague'],
                ['others', 'Somebody else'],
              ]}
              onPick={who =>
                answer({
                  person: Object.fromEntries(
                    people.flatMap(({ emp, colleagues: [one, more] = [] }) => {
                      // An earlier answer wins. "That colleague" can only be filled in where
                      // exactly one is alike: with one candidate their id is taken, with two or
                      // with none the result is falsy. "Somebody else" fits everyone who has no
                      // answer yet, however many candidates there are.
                      const is = answers.person[emp] || (who === 'same' ? !more && one?.id : who)
                      // Leaves out whoever couldn't be decided, so their question still counts as
                      // open and their own select stays empty.
                      return is ? [[emp, is]] : []
                    }),
                  ),
                })
              }
            />
          )}
          <AskedPeople
            asked={people}
            about={({ emp }) => `${emp}, typed into Salary${withPay(lines.get(emp))}`}
            entry={({ emp, name, colleagues = [] }) => (
              <span className="w-72 max-w-full">
                <FormSelect
                  aria-label={`${name}: who they are`}
                  placeholder="Pick who they are"
                  options={[
                    ...colleagues.map(({ id, name }) => [id, name] as const),
                    ['others', 'Somebody else'] as const,
                  ]}
                  value={answers.person[emp] ?? ''}
                  onChange={picked => answer({ person: { ...answers.person, [emp]: picked } })}
                />
              </span>
            )}
          />
        </section>
      )}
      {bonuses.length > 0 && (
        <section>
          <Question
            title="What was each bonus?"
            why="The eTDS column mixes festival bonus, commission, arrears, overtime and advances. The accounts keep them apart, so say what each one was."
          />
          {bonuses.length > 1 && (
            <SameForAll
              label="All that isn't said yet was"
              placeholder="Pick what it was"
              options={Object.entries(BONUS_KINDS).map(([kind, { label }]) => [kind, label] as const)}
              onPick={kind => answer({ bonus: restOfBonusesAs(kind as BonusKind, run, answers, lines) })}
            />
          )}
          <VirtualList
            items={bonuses}
            keyOf={({ emp }) => emp}
            gap={12}
            estimate={240}
            animate={false}
            render={({ emp, name }) => {
              // Without a line the bonus shows as 0, and `bonusLeft` reckons with 0 too.
              const line = lines.get(emp)
              // What was said so far, by kind of bonus. Typing into one kind spreads these parts
              // first, so the others stay: with 4000 as commission of a 10,000 bonus, entering
              // 6000 as festival bonus keeps both and leaves 0. A part that is too large is still
              // stored, and shows as more than the bonus.
              const parts = answers.bonus[emp] ?? {}
              return (
                <div className="rounded-lg border border-line px-4 py-3">
                  <p className="flex justify-between gap-3 font-medium text-sm">
                    {name}
                    <span className="num">{formatTaka(typedTaka(line?.amounts.bonus ?? 0))}</span>
                  </p>
                  <BonusKindInputs
                    id={`approve-${emp}`}
                    parts={parts}
                    disabled={false}
                    onChange={(kind, typed) =>
                      answer({ bonus: { ...answers.bonus, [emp]: { ...parts, [kind]: typed } } })
                    }
                  />
                  <BonusLeft
                    left={bonusLeft(line, parts)}
                    over="{} more than the bonus."
                    missing="{} not said yet."
                  />
                </div>
              )
            }}
          />
        </section>
      )}
      {funds.length > 0 && (
        <section>
          <Question
            title="Employer contribution: provident or gratuity fund?"
            why="The eTDS column is the employer's contribution to a provident fund or a gratuity fund. They are separate liabilities in the accounts."
          />
          <p className="mb-2 text-muted text-sm">
            What does your company usually pay into? This is kept for next months too.
          </p>
          <ChoicePills
            label="Usually goes to"
            value={answers.fund}
            onChange={fund => answer({ fund })}
            items={[
              ['pf', 'Provident fund'],
              ['gf', 'Gratuity fund'],
            ]}
          />
          <AskedPeople
            className="mt-3"
            asked={funds}
            about={({ emp }) => (
              <span className="num">Employer contribution {formatTaka(contributionTo(emp))}</span>
            )}
            entry={({ emp, name }) => (
              <>
                <span className="text-compact text-muted">Gratuity fund part</span>
                <span className="w-32">
                  <FormInput
                    aria-label={`${name}: gratuity fund part`}
                    inputMode="decimal"
                    placeholder={{ gf: String(contributionTo(emp)), pf: '0', '': '' }[answers.fund]}
                    value={answers.gratuity[emp] ?? ''}
                    onChange={typed => answer({ gratuity: { ...answers.gratuity, [emp]: typed } })}
                  />
                </span>
              </>
            )}
          />
        </section>
      )}
      {depts.length > 0 && (
        <section>
          <Question
            title="Cost department"
            why="Pay is costed to each person's department. Splits between departments are set in their profile."
          />
          {depts.length > 1 && (
            <SameForAll
              label="All who have none yet"
              placeholder="Pick a department"
              options={departments}
              onPick={dept =>
                answer({ dept: Object.fromEntries(depts.map(({ emp }) => [emp, answers.dept[emp] || dept])) })
              }
            />
          )}
          <AskedPeople
            asked={depts}
            about={({ dept }) => (dept ? costDeptText(dept) : 'Not in the employee register')}
            entry={({ emp, name, dept }) =>
              dept && (
                <span className="w-56 max-w-full">
                  <FormSelect
                    aria-label={`${name}: cost department`}
                    placeholder="Pick a department"
                    options={departments}
                    value={answers.dept[emp] ?? ''}
                    onChange={picked => answer({ dept: { ...answers.dept, [emp]: picked } })}
                  />
                </span>
              )
            }
          />
        </section>
      )}
    </>
  )
}

/**
 * Taken from the run's own type, so it follows when blockers change. Which of the optional fields
 * is read depends on the question: `colleagues` for a person, `dept` for a department.
 */
type Asked = PayrollRun['blockers'][number]

/**
 * What the lists of people, funds and departments differ in. The bonus section has a list of its
 * own, as each person there needs a whole box of inputs.
 */
interface AskedPeopleProps {
  /**
   * Blockers of one kind only: rows are keyed by `emp`, and somebody asked two kinds of question
   * would give the same key twice.
   */
  asked: Asked[]
  /**
   * The muted text under the name, by which somebody is told apart or their amount is seen.
   */
  about(one: Asked): ReactNode
  /**
   * The control at the end of the row. It may give nothing, as for a department question that
   * comes without `dept`; the row then only informs.
   */
  entry(one: Asked): ReactNode
  className?: string
}

const AskedPeople = ({ asked, about, entry, className }: AskedPeopleProps) => (
  <VirtualList
    className={mergeClasses('rounded-lg border border-line', className)}
    items={asked}
    keyOf={({ emp }) => emp}
    divided
    animate={false}
    render={one => (
      <div className="flex flex-wrap items-center gap-3 px-4 py-2.5 text-sm">
        <span className="min-w-0 grow basis-48">
          <span className="block font-medium">{one.name}</span>
          <span className="text-compact text-muted">{about(one)}</span>
        </span>
        {entry(one)}
      </div>
    )}
  />
)

/**
 * Begins with a space because it is joined straight onto the text before it, as in "typed into
 * Salary with ৳20,000". Without a line it adds nothing, rather than a pay of zero.
 */
const withPay = (line?: SheetLine) => (line ? ` with ${formatTaka(grossPay(line))}` : '')

/**
 * The reason sits behind a button beside the title, so a long explanation doesn't push the answers
 * down.
 */
const Question = ({ title, why }: { title: string; why: string }) => (
  <h3 className="mb-2 flex items-center gap-1 font-semibold text-sm">
    {title}
    <InfoPopover label="Why this is asked">{why}</InfoPopover>
  </h3>
)

/**
 * The select is given an empty value each time, so it goes back to its placeholder: a pick is an
 * action, and what it did is seen in the rows below.
 */
interface SameForAllProps {
  label: string
  placeholder: string
  /**
   * Value first, then the text that is shown.
   */
  options: (readonly [string, string])[]
  /**
   * Gets the value of the picked pair. The caller has to keep answers that were given before, as
   * nothing here knows of them.
   */
  onPick(value: string): void
}

/** Answers for everybody at once; each can still be changed below. */
const SameForAll = ({ label, onPick, ...select }: SameForAllProps) => (
  <div className="mb-3 flex flex-wrap items-center gap-x-3 gap-y-1.5 text-sm">
    <span className="grow">{label}</span>
    <span className="w-56 max-w-full">
      <FormSelect {...select} aria-label={label} value="" onChange={onPick} />
    </span>
  </div>
)
