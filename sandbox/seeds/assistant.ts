/*
 * Switches the assistant on for every company and tells the platform its chat server.
 */
import { CHAT_SERVER } from '../areas/assistant.ts'
import type { Seed } from './seed.ts'

export const assistant: Seed = {
  parameters: {
    everyCompany: { IS_OPEN_AI: 'true' },
    platform: { TMC_INTERNET_URL: CHAT_SERVER },
  },
}
