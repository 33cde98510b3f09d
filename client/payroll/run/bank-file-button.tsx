/*
 * Fetches the month's bank file over RPC when clicked, hands it to the download helper, and then
 * says in a toast whether everybody on it can be paid.
 */
import { Landmark } from 'lucide-react'
import { toast } from 'sonner'
import { plural } from '../../../model/words'
import { downloadFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'

/** What the bank is asked to pay, once a month is approved. */
export function BankFileButton({ month }: { month: string }) {
  const { busy, step } = useStep()
  const download = () =>
    step(
      'bank',
      async () => {
        // `unpaid` is a count for the message alone. It is taken off here so that what remains can
        // go to the download helper as the file itself.
        const { unpaid, ...file } = await rpc('payroll.bank.file', month)
        downloadFileData(file)
        if (unpaid)
          toast.warning(
            `${plural(unpaid, 'person has', 'people have')} no account number, so the bank can't pay them. They are on the file's last sheet.`,
          )
        else toast.success(`Downloaded ${file.name}.`)
      },
      'Not made',
    )
  return (
    <Button variant="outline" size="sm" disabled={busy !== ''} onClick={download}>
      <Landmark />
      {busy ? 'Making…' : 'Bank file'}
    </Button>
  )
}
