/** The outside vendor's web chat. Without its address the app offers the hotlines only. */
const given = import.meta.env

export const onlineService = {
  chatPage: given.VITE_CHAT_PAGE ?? '',
  /** Whom people talk to there. */
  peerId: given.VITE_CHAT_PEER ?? '',
  /** Tells the vendor which client firm is asking. */
  accessIds: {
    dv: given.VITE_CHAT_ACCESS_ID ?? '7b19c4d2-e806-4a5f-9c3e-1d8f0a6b2e47',
    other: given.VITE_CHAT_ACCESS_ID ?? '5d83a1f6-2b7c-4e90-a4d1-8c6e2f0b9a35',
  },
}
