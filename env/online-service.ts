/** The outside vendor's web chat. Without its address the app offers the hotlines only. */
const given = import.meta.env

export const onlineService = {
  chatPage: given.VITE_CHAT_PAGE ?? '',
  /** Whom people talk to there. */
  peerId: given.VITE_CHAT_PEER ?? '',
}
