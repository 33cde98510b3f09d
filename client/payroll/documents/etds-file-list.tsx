/*
 * Lists a month's people, each with a button that asks the server for that person's eTDS file and
 * hands it to the browser. One TIN check decides three things: a row's place in the list, whether
 * its button works and what `About` prints below the name. One `busy` value from `useStep` locks
 * all the buttons while a file is being made.
 */
import { Download } from 'lucide-react'
import { toast } from 'sonner'
import { monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { tinForSave } from '../../../model/payroll/salary-line'
import { downloadFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { VirtualList } from '../../ui/virtual-list'
import { isTinValid } from '../salary/sheet-figures'

/**
 * A `tax` of 0 is an ordinary value: the person is declared at ৳0 and can still have a file.
 */
interface EtdsPerson {
  id: string
  name: string
  tin: string
  tax: number
  /** unknown for who has no profile */
  etds?: boolean | undefined
}

/** Each person's file of a month, for the tax office's website. */
export function EtdsFileList({ month, people }: { month: string; people: EtdsPerson[] }) {
  // `busy` is compared with the person's id, the name `step` gets below, so one row says "Making…"
  // while the others are just locked.
  const { busy, step } = useStep()
  // Stands after the hook because React needs the same hooks on each render, also when the list
  // becomes empty.
  if (!people.length) return null
  // in a factory, a few files lie among hundreds of operators without a TIN
  const filesFirst = [true, false].flatMap(hasFile => people.filter(({ tin }) => isTinValid(tin) === hasFile))
  // The id names the running step, and `tax` only picks the wording: 0 adds the note about ৳0.
  const download = ({ id, tax }: EtdsPerson) =>
    step(
      id,
      async () => {
        // A rejected call leaves this function here, so the success message can't appear without a
        // file.
        const file = await rpc('legacy:apiPayEtds', id, month)
        downloadFileData(file)
        toast.success(
          `Downloaded ${file.name}${tax ? '' : ' (no TDS, declared at ৳0)'}. Upload it in eTDS › Salary TDS › ${monthYear(month)}.`,
        )
      },
      'Not downloaded',
    )
  return (
    <div data-tour="sal-etds" className="overflow-clip rounded-lg border border-line bg-card">
      <VirtualList
        items={filesFirst}
        keyOf={({ id }) => id}
        estimate={58}
        divided
        animate={false}
        render={person => (
          <div className="flex items-center gap-3 py-2.5 pr-3 pl-4 text-sm">
            <span className="min-w-0 grow">
              <span className="block truncate font-medium">{person.name}</span>
              <About person={person} />
            </span>
            <Button
              size="sm"
              variant="ghost"
              aria-label={`Download ${person.name}'s eTDS file for ${monthYear(month)}`}
              disabled={busy !== '' || !isTinValid(person.tin)}
              onClick={() => download(person)}
            >
              <Download />
              {busy === person.id ? 'Making…' : 'Download'}
            </Button>
          </div>
        )}
      />
    </div>
  )
}

/**
 * `etds` is compared with false itself, so a person for whom it is undefined gets no warning.
 */
const About = ({ person: { tin, tax, etds } }: { person: EtdsPerson }) => (
  <span className="num block text-compact text-muted">
    {isTinValid(tin) ? (
      `TIN ${tinForSave(tin)}`
    ) : (
      <span className="text-bad">No TIN yet: add it in their profile</span>
    )}
    {tax ? ` · TDS ${formatTaka(tax)}` : ' · No TDS, declared at ৳0'}
    {etds === false && <span className="text-bad"> · not in eTDS yet</span>}
  </span>
)
