/** What the panel says before the first question. */
export const PanelWelcome = () => (
  <p className="m-auto px-6 text-center text-muted">Ask Vexo about your company.</p>
)
