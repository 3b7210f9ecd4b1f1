/** The MD5 digest of a text in UTF-8, as 32 hexadecimal characters. A text of any length leaves the script free. */
export type DigestText = (text: string) => Promise<string>
