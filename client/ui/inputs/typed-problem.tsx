/** Why what was typed isn't taken. */
export const TypedProblem = ({ id, text }: { id: string; text: string }) =>
  text && (
    <p id={id} role="alert" className="text-bad text-compact">
      {text}
    </p>
  )
