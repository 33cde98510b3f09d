/*
 * Shows one statutory register at a time, with buttons to print it or file a copy. The chosen key
 * drives everything: the description, the table built from the book view and the register named in
 * the server calls. Nothing is edited here, because the rows are derived from the book on each
 * render. The register of members also gets a line about the share capital.
 */
import { FileDown, Printer } from 'lucide-react'
import { toast } from 'sonner'
import { formatTk, groupIN } from '../../../model/secretarial/phrases'
import { REGISTERS, type RegisterKey, registerTable } from '../../../model/secretarial/registers'
import { plural, upperFirst } from '../../../model/words'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FilterChip } from '../../ui/form/filter-chip'
import { useStep } from '../../ui/form/use-saving'
import { HScroll } from '../../ui/hscroll'
import { EmptyState } from '../../ui/states'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'
import { useKeptState } from '../../ui/use-kept-state'
import { useBook } from '../use-book'
import { RegisterTable } from './register-table'

/** The registers that the Act asks for, as they stand today. */
export function RegistersTab() {
  const { view } = useBook()
  const [key, setKey] = useKeptState<RegisterKey>('secretarial.register', 'members')
  // The fallback to the first register keeps the heading defined when no entry has the kept key.
  const register = REGISTERS.find(one => one.key === key) ?? REGISTERS[0]
  const table = registerTable(view, key)
  return (
    <>
      <HScroll className="-mx-1 mb-5 flex gap-2 px-1 py-1">
        {REGISTERS.map(one => (
          <FilterChip key={one.key} on={one.key === key} onClick={() => setKey(one.key)}>
            {upperFirst(one.name.replace(/^Register of /, ''))}
          </FilterChip>
        ))}
      </HScroll>
      <div className="mb-4 flex flex-wrap items-center gap-x-6 gap-y-3">
        <p className="min-w-0 grow basis-72 text-muted text-sm">
          {register.name} · {register.law}. Built from the decisions and the setup; never typed into.
        </p>
        <RegisterCopies key={key} register={key} />
      </div>
      {key === 'members' && <CapitalLine />}
      {table.rows.length > 0 ? (
        <RegisterTable key={key} label={register.name} {...table} />
      ) : (
        <EmptyState compact title="No entries yet" body="Entries appear as decisions are recorded." />
      )}
    </>
  )
}

/**
 * Rendered with the register as its key, so switching registers mounts it anew and a busy state
 * from the last one doesn't carry over.
 */
function RegisterCopies({ register }: { register: RegisterKey }) {
  const { view, reload } = useBook()
  const { busy, step } = useStep()
  const { run: once } = useIdempotentSubmit()
  // One `busy` covers both buttons, so printing and filing can't be started side by side. They
  // also stay disabled while the book has no `pictures`.
  const disabled = Boolean(busy) || !view.b.pictures
  // Opens the returned file and leaves the book as it is, so there is no reload.
  const print = () => step('print', async () => openFileData(await rpc('cosec.register.print', register)))
  const file = () =>
    step('file', async () => {
      // Filing goes through `once` and printing doesn't, because a repeated save could file a
      // second copy while a repeated print only opens the file again.
      const { ref } = await once(() => rpc('cosec.register.save', register))
      toast.success(`Filed in Registers as ${ref}.`)
      // Awaited within the step, so filing isn't over until the book has been reloaded.
      await reload()
    })
  return (
    <div className="flex flex-wrap gap-2">
      <Button variant="outline" disabled={disabled} onClick={print}>
        <Printer />
        {busy === 'print' ? 'Making…' : 'Print'}
      </Button>
      <Button variant="outline" disabled={disabled} onClick={file}>
        <FileDown />
        {busy === 'file' ? 'Filing…' : 'Save a copy to the folder'}
      </Button>
    </div>
  )
}

/**
 * `issued` is a number of shares and becomes money only when multiplied by the nominal value:
 * 1,000 shares of 10 give 10,000.
 */
function CapitalLine() {
  const { s, issued, members } = useBook().view
  // Without an authorised capital, or with 0, the whole line is left out.
  if (!s.authorised) return null
  return (
    <p className="num mb-4 text-sm">
      Authorised {formatTk(s.authorised)} · issued <b className="font-semibold">{groupIN(issued)}</b> shares
      of {formatTk(s.nominal)} ({formatTk(issued * s.nominal)}) · {plural(members.length, 'member')}
    </p>
  )
}
