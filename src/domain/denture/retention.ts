/** Earlier names of how a crown is held on its implant. */
const RETENTIONS: Record<string, string> = {
  粘结固位: '粘接固位不开孔（临床粘冠）',
  '粘结固位（临床粘冠）': '粘接固位不开孔（临床粘冠）',
  螺丝固位: '螺丝固位（工厂粘冠）',
  粘接固位留螺丝孔: '粘接固位留螺丝孔（临床粘冠）',
  粘接固位留排溢孔: '粘接固位留排溢孔（临床粘冠）',
  其他: '由设计师决定',
}

export function formatRetention(retention: string): string {
  return RETENTIONS[retention] ?? retention
}
