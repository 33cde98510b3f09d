import { BrandMark } from '../../../ui/brand/brand-mark'
import { mergeClasses } from '../../../ui/merge-classes'

/** The assistant's face while it works: its pieces come together, over and over. */
export const VexoWorkingMark = ({ size = 18, className }: { size?: number; className?: string }) => (
  <span
    aria-hidden="true"
    className={mergeClasses('vexo-working-mark', className)}
    style={{ width: size, height: size }}
  >
    <BrandMark size={size} gradient />
  </span>
)
