import { assistantServer } from '@/utils/company-settings/people'
import { readSettings } from '@/utils/settings'
import { chatServer, setChatServer } from './chat/ask'

/** The platform tells where questions go. Whoever knows it from the last time neither waits for the answer nor needs it. */
export async function findChatServer(): Promise<void> {
  const asked = readSettings({ server: assistantServer }).then(({ server }) => setChatServer(server))
  if (chatServer()) asked.catch(() => {})
  else await asked
}
