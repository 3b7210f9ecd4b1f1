/** The MD5 digest of a text in UTF-8, as 32 hexadecimal characters. Even a long text does not block the script. */
export type DigestText = (text: string) => Promise<string>
