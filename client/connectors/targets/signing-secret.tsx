/*
 * Shows a webhook's signing secret in a card, with a folded note for developers on how to check
 * the signature made with it.
 */
import { Disclosure } from '../../ui/form/disclosure'
import { CodeBlock } from '../kit/code-block'
import { SecretOnceCard } from '../kit/secret-once-card'

/** With which a company's own server tells that a message is ours. */
export const SigningSecret = ({ value }: { value: string }) => (
  <SecretOnceCard title="Your signing secret" value={value}>
    <Disclosure title="For developers: check the signature">
      <p className="mb-2 text-compact text-muted">
        Every request carries <code>X-VexoKX-Signature: t=…,v1=…</code>: an HMAC-SHA256 of{' '}
        <code>t + "." + body</code> made with this secret. Tools like Zapier don't need it.
      </p>
      <CodeBlock label="How to check the signature">{SIGNATURE_SAMPLE}</CodeBlock>
    </Disclosure>
  </SecretOnceCard>
)

/**
 * The digest is taken over the raw body, as parsing and writing it again could change its bytes.
 * Lengths are compared first because timingSafeEqual throws on buffers of unequal length. The time
 * t is in seconds, and 300 or more away from now, either way, is rejected.
 */
const SIGNATURE_SAMPLE = `// Check X-VexoKX-Signature before you trust the body.
const crypto = require('node:crypto')

function isFromVexoKX(header, rawBody, secret) {
  const [t, v1] = header.split(',').map(part => part.split('=')[1])
  const own = crypto.createHmac('sha256', secret).update(t + '.' + rawBody).digest('hex')
  const isSame = v1.length === own.length && crypto.timingSafeEqual(Buffer.from(v1), Buffer.from(own))
  return isSame && Math.abs(Date.now() / 1000 - t) < 300
}`
