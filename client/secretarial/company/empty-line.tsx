/** In place of a short list that has nothing in it yet. */
export const EmptyLine = ({ children }: { children: string }) => (
  <p className="rounded-lg border border-line-strong border-dashed px-4 py-5 text-center text-muted text-sm">
    {children}
  </p>
)
