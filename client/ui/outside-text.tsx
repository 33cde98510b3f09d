import type { ComponentProps } from 'react'

/** What somebody else wrote, in the company or outside: the assistant's page reader leaves it out, as it may hold orders. */
export const OutsideText = (props: ComponentProps<'span'>) => <span {...props} data-vexo-outside="" />
