/** Why a save was refused, at the foot of its form. */
export function FormError({ error }: { error?: string }) {
  return error ? (
    <p ref={showInForm} role="alert" className="text-bad text-compact">
      {error}
    </p>
  ) : null
}

/** The button stays in view while a long form scrolls, so its answer has to come into view. */
function showInForm(alert: HTMLElement | null) {
  if (alert?.closest('.vkx-form')) alert.scrollIntoView({ block: 'center' })
}
