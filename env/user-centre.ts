/** Accounts with this in their name come from the enterprise's own directory, where their passwords are changed. */
export const directoryDomain: string = import.meta.env.VITE_DIRECTORY_DOMAIN ?? '@partner.example'
