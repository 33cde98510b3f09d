/** Why a save was refused, at the foot of its form. */
export function FormError({ error }: { error?: string }) {
  return error ? (
    <p role="alert" className="text-bad text-compact">
      {error}
    </p>
  ) : null
}
