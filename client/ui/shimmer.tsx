import type { CSSProperties } from 'react'

/** Text that light sweeps across: somebody is at work on it. */
export const Shimmer = ({ children }: { children: string }) => (
  <span className="vexo-shimmer" style={{ '--letters': Math.max(6, children.length) } as CSSProperties}>
    {children}
  </span>
)
