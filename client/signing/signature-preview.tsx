import { mergeClasses } from '../ui/merge-classes'

/** Ink is dark blue in every document; a dark theme shows it light. */
export const INK_ON_SCREEN = 'dark:hue-rotate-180 dark:invert'

interface SignaturePreviewProps {
  /** a data URL, or empty */
  src: string
  name: string
  title: string
}

/** A signature as it stands on a document. */
export const SignaturePreview = ({ src, name, title }: SignaturePreviewProps) => (
  <div className="rounded-md border border-line bg-surface px-5 pt-4 pb-4">
    <div className="flex h-20 max-w-[300px] items-end border-line-strong border-b">
      {src ? (
        <img
          src={src}
          alt="Signature"
          className={mergeClasses('max-h-20 max-w-full object-contain', INK_ON_SCREEN)}
        />
      ) : (
        <p className="pb-2 text-muted text-sm">No signature yet</p>
      )}
    </div>
    <p className="mt-2 font-semibold text-sm">{name}</p>
    {title && <p className="text-compact text-muted">{title}</p>}
  </div>
)
