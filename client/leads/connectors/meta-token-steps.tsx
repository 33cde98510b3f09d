import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'

/** That page is for who runs the service: these are its steps for whoever connects an account. */
export const MetaTokenSteps = () => (
  <Popover>
    <PopoverTrigger className="text-violet-ink underline">docs/meta-ads-connector.md</PopoverTrigger>
    <PopoverContent
      aria-label="Steps to create the token"
      align="start"
      className="w-[min(380px,calc(100vw-32px))]"
    >
      <ol className="grid list-decimal gap-2 pl-4 text-compact">
        <li>
          Open{' '}
          <a
            href="https://business.facebook.com/settings"
            target="_blank"
            rel="noreferrer"
            className="text-violet-ink underline"
          >
            Meta Business settings
          </a>{' '}
          as an administrator. Under <b>Users › System users</b>, add one with the role Employee.
        </li>
        <li>
          <b>Assign assets</b>: the ad account, with "View performance".
        </li>
        <li>
          <b>Generate new token</b>: choose an app of your business, let the token never expire and tick{' '}
          <code>ads_read</code>.
        </li>
        <li>Copy the token at once: Meta shows it only then. Paste it here.</li>
      </ol>
    </PopoverContent>
  </Popover>
)
