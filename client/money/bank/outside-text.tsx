import type { ComponentProps } from 'react'

/** What a bank or somebody outside wrote: the assistant's page reader leaves it out. */
export const OutsideText = (props: ComponentProps<'span'>) => <span {...props} data-vexo-outside="" />
