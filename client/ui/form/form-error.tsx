/** Why something was refused, beside what was pressed; a dialog's own save tells it in the `DialogFooter`. */
export function FormError({ error }: { error?: string }) {
  return error ? (
    <p role="alert" className="text-bad text-compact">
      {error}
    </p>
  ) : null
}
