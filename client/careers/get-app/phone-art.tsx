/** A phone with the app among others. */
export const PhoneArt = () => (
  <div
    aria-hidden="true"
    className="relative h-[188px] w-[104px] rounded-[26px] border-[5px] border-foreground bg-card px-3 pt-9 shadow-[0_24px_48px_-16px_color-mix(in_srgb,var(--violet)_45%,transparent)]"
  >
    <span className="absolute top-2.5 left-1/2 h-1 w-7 -translate-x-1/2 rounded-full bg-line-strong" />
    <span className="grid grid-cols-3 gap-1.5">
      {Array.from({ length: 9 }, (_, tile) => (
        <span key={tile} className={`aspect-square rounded-sm ${tile === 4 ? 'bg-violet' : 'bg-surface'}`} />
      ))}
    </span>
    <span className="mt-4 block h-5 rounded-md bg-violet-soft" />
  </div>
)
