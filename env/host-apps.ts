/** What the edition shares with host apps that seal the codes in their links: texts of 16 characters. */
const given = import.meta.env

export const hostKeys = {
  key: given.VITE_HOST_KEY ?? 'sandbox-host-key',
  iv: given.VITE_HOST_IV ?? 'sandbox-host-iv0',
  secondKey: given.VITE_HOST_SECOND_KEY ?? 'sandbox-host-ke2',
}
