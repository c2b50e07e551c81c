/** Returns a notice of one page as PDF. The file doesn't contain the Chinese font: PDF readers use a font of their own. */
export function noticeDocument(): Uint8Array<ArrayBuffer> {
  const lines = [
    '业主大会公告',
    '',
    '各位业主：',
    '关于选聘物业服务企业并签订服务合同的表决',
    '正在进行，请在截止前完成投票。',
    '',
    '锦绣江南花园三期业主大会筹备组',
  ]
  // The font's encoding reads two bytes per character, high byte first, but Buffer writes the low
  // byte first. 业 (U+4E1A) comes out as 1A 4E and is swapped to `<4e1a>`. An empty line gives
  // `<>`, and `T*` still moves down.
  const shown = lines.map((line) => `<${Buffer.from(line, 'utf16le').swap16().toString('hex')}> Tj T*`).join('\n')
  const content = `BT /F1 20 Tf 34 TL 72 740 Td\n${shown}\nET`
  // The position is the object's number: `5 0 R` means the fifth entry, so a new object belongs at
  // the end.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F1 5 0 R >> >> /Contents 4 0 R >>',
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [6 0 R] >>',
    '<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 2 >> /DW 1000 /FontDescriptor 7 0 R >>',
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>',
  ]
  let text = '%PDF-1.4\n'
  const offsets = objects.map((object, index) => {
    // Characters count as bytes here because the text is pure ASCII. The first object starts at 9,
    // after the header line, and is listed as 0000000009.
    const offset = text.length
    text += `${index + 1} 0 obj\n${object}\nendobj\n`
    return `${String(offset).padStart(10, '0')} 00000 n \n`
  })
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}`
  return bytes(`${text}${table}trailer << /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${text.length}\n%%EOF`)
}

/** Returns three seconds of a ringing tone, in place of a recording. */
export function ringingTone(): Uint8Array<ArrayBuffer> {
  const rate = 8000
  // Samples are unsigned bytes around 128, the level of silence, and swing between 88 and 168.
  const samples = new Uint8Array(rate * 3).map((_, index) => 128 + 40 * Math.sin((index / rate) * 2 * Math.PI * 450))
  const header = Buffer.alloc(44)
  header.write('RIFF', 0)
  // The size leaves out the first 8 bytes: 36 + 24000 samples = 24036 for a file of 24044.
  header.writeUInt32LE(36 + samples.length, 4)
  header.write('WAVEfmt ', 8)
  header.writeUInt32LE(16, 16)
  header.writeUInt16LE(1, 20)
  header.writeUInt16LE(1, 22)
  header.writeUInt32LE(rate, 24)
  header.writeUInt32LE(rate, 28)
  header.writeUInt16LE(1, 32)
  header.writeUInt16LE(8, 34)
  header.write('data', 36)
  header.writeUInt32LE(samples.length, 40)
  return Uint8Array.from([...header, ...samples])
}

/**
 * Latin-1 gives one byte per character, which keeps the PDF offsets right.
 */
const bytes = (text: string) => Uint8Array.from(Buffer.from(text, 'latin1'))
