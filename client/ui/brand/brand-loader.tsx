/*
 * Shows the mark inside a glow and a ring while something loads, announced as a status.
 */
import './brand.css'
import { mergeClasses } from '../merge-classes'
import { BrandMark } from './brand-mark'

interface BrandLoaderProps {
  /**
   * Without it, a hidden "Loading" still tells screen readers what goes on.
   */
  label?: string
  /**
   * Height of the mark in px; the square around it is 1.9 times that, 76 for 40.
   */
  size?: number
  className?: string
}

export function BrandLoader({ label, size = 40, className }: BrandLoaderProps) {
  return (
    <div role="status" className={mergeClasses('flex flex-col items-center gap-4', className)}>
      <div
        className="vkx-loader relative grid place-items-center"
        style={{ width: size * 1.9, height: size * 1.9 }}
      >
        <div className="vkx-loader-glow" />
        <div className="vkx-loader-ring" />
        <BrandMark gradient size={size} className="vkx-loader-mark" />
      </div>
      {label ? (
        <p className="vkx-loader-label text-muted text-sm">{label}</p>
      ) : (
        <span className="sr-only">Loading</span>
      )}
    </div>
  )
}
