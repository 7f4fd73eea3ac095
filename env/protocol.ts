/**
 * What must equal the travel platform's own settings. The values here are those of the sandbox; a build for a real
 * platform sets them in the environment (see `.env.example`).
 */
const given = import.meta.env

export const protocol = {
  /** Mixed into every encoded body: the 26 letters and ten digits, each once. */
  nonceStr: given.VITE_NONCE_STR ?? '74GFHBYDN03VPEMRJ265CTAWZK9O8L1XSUQI',
  /** Proves the application; it is encrypted together with the time. */
  defaultAppId: given.VITE_APP_ID ?? '28becb508da56fe4',
  /** Tells the platform that a request comes from the app. */
  appClientHeader: given.VITE_APP_CLIENT_HEADER ?? 'isAppClient',
  /** Six lower-case letters that scramble signed requests. */
  signKeyWord: given.VITE_SIGN_KEY_WORD ?? 'travel',
  /** The platform's key for long texts and credentials, Base64 of its SPKI form. */
  rsaPublicKey:
    given.VITE_RSA_PUBLIC_KEY ??
    'MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIBCgKCAQEAnI6b5OesjXvFS+gZhtxKjvl9xoaenzUx4RbgRMExRCh7RKelAqlEKe7uch2OObYaqdcA5n+SKA7wFR9DrCk/0kZEVjwz+uzjVhwHtRsDWufDe8MGJJRjKFG7w092pD2aQALR+CQLigbcEnIT8XL+loF8RXI3FQnl8MgDEcHl3s0AOlNOmcjIXAvzZ0SUfNyM2rXpgqT8kxSkbPTMaMq2a+yeMsWSRqVvtkk2aHJxNZCkAEPqIjVRMRvM/+5rKPb4lOXfkchubUwQC5TrBBF8xc023k7Ogfvwu4j5PGmJzv8f45SQ0BmGfRLHfPaLiss6FknSp8uZgywtF5s4Kt3BfwIDAQAB',
  /** Opens answers of a platform that encrypts them with RSA; the sandbox does not. */
  rsaPrivateKey: given.VITE_RSA_CLIENT_KEY ?? '',
  /** The platform's SM2 point, uncompressed. */
  sm2PublicKey:
    given.VITE_SM2_PUBLIC_KEY ??
    '04dbf3ed317617210dcaa4771db4626b86e634f17f60defc7dfe281713b3a525783df8656a27f2681d7f7564d8a45a3a0865594a0abd41718b233be1047356342b',
  /** Opens answers that the platform encrypted for its app clients; every copy of the app holds it. */
  sm2PrivateKey:
    given.VITE_SM2_CLIENT_KEY ?? 'f585a805d1be7286cda7307dd2ee7df5ebb9d0c58894a2d59c0c5ee1269cf9ad',
}
