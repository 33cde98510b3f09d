/*
 * Asks for one month's salary sheet as a PDF and opens what comes back; asking and opening run as
 * one step, and the button is disabled and shows its waiting text while that step is busy.
 */
import { FileText } from 'lucide-react'
import { periodText } from '../../../model/dates'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'

export function SalarySheetPdfButton({ month }: { month: string }) {
  const { busy, step } = useStep()
  const open = () => step('pdf', async () => openFileData(await rpc('payroll.sheet.pdf', month)), 'Not made')
  return (
    <Button variant="outline" className="justify-self-start" disabled={busy !== ''} onClick={open}>
      <FileText />
      {busy ? 'Making the PDF…' : `Salary sheet and TDS, ${periodText(month)} (PDF)`}
    </Button>
  )
}
