import { useState } from 'react'
import type { SiteCompany } from '../../../model/careers/candidate'
import { isWrittenPage } from '../written-answer'

/** Logos that were drawn once stand there at once on every later page. */
const loaded = new Set<string>()

/** The company's logo; its first letter until that has come, or where there is none. */
export function CompanyMark({ company: { name, logo }, size = 32 }: { company: SiteCompany; size?: number }) {
  const [isShown, setShown] = useState(loaded.has(logo) || isWrittenPage())
  const show = () => {
    loaded.add(logo)
    setShown(true)
  }
  return (
    <span className="relative inline-flex shrink-0 items-center" style={{ height: size }}>
      {!(logo && isShown) && (
        <span
          aria-hidden="true"
          className="grid place-items-center rounded-md bg-violet font-semibold text-on-violet"
          style={{ width: size, height: size, fontSize: Math.round(size * 0.46) }}
        >
          {[...name.trim()][0]?.toUpperCase() ?? '?'}
        </span>
      )}
      {logo && (
        <img
          ref={picture => void (picture?.complete && picture.naturalWidth && !isShown && show())}
          src={logo}
          alt=""
          fetchPriority="high"
          decoding="async"
          onLoad={show}
          className={`w-auto object-contain transition-opacity duration-200 ${isShown ? '' : 'absolute left-0 opacity-0'}`}
          style={{ height: size, maxWidth: size * 5 }}
        />
      )}
    </span>
  )
}
