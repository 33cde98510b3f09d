import { toast } from 'sonner'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'

/** The registers of a month as files: one is made at a time. */
export function useRegisterFiles(month: string) {
  const { busy, step } = useStep()
  const keyOf = (format: 'pdf' | 'xlsx', form = '') => (form ? `${format}:${form}` : format)
  return {
    busy,
    keyOf,
    /** one register, or all of them */
    make: (format: 'pdf' | 'xlsx', form = '') =>
      step(keyOf(format, form), async () => openFileData(await rpc('acc.vat.export', month, format, form))),
    attach: () =>
      step('attach', async () => {
        const { task } = await rpc('acc.vat.attach', month)
        toast.success(`Attached to “${task}” in Compliance.`)
      }),
  }
}

export type RegisterFiles = ReturnType<typeof useRegisterFiles>
