import { toast } from 'sonner'
import { errorOr } from '../../core/error-texts'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'

/** Saves once however often it is pressed; when it fails a toast says why, and the form stays as it was filled in. */
export function useFormSave(otherwise = 'Not saved.') {
  const { busy, run } = useIdempotentSubmit()

  async function save<Result>(start: () => Promise<Result>, then: (result: Result) => void) {
    let result: Result
    try {
      result = await run(start)
    } catch (failure) {
      toast.error(errorOr(failure, otherwise))
      return
    }
    then(result)
  }
  return { busy, save }
}
