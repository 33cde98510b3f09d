let leaves = true

/** Without a mail server, emails stay in a folder of the service: nothing may say that one was sent. */
export const emailsLeave = () => leaves

export function keepMailState(works = true) {
  leaves = works
}
