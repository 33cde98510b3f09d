/** An address that an applicant typed: a link only where it leads to a page, as others could run in here. */
export const SentLink = ({ address }: { address: string }) =>
  /^https?:\/\/\S+$/i.test(address) ? (
    <a
      href={address}
      target="_blank"
      rel="noopener noreferrer"
      className="break-all text-violet-ink underline"
    >
      {address}
    </a>
  ) : (
    address
  )
