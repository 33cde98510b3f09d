/** What the assistant is doing, while it does it. */
export const WorkingLabel = ({ children }: { children: string }) => (
  <span key={children} className="vexo-working">
    {children}…
  </span>
)
