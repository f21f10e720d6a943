// A case and its orders: payment and production.
import { at, box, circle, glyph, green, ink, path, picture, shade, sparkle, text, white } from '../brush.mjs'
import { tooth } from '../teeth.mjs'

/**
 * `sign` is drawn around 25, 25; the shift by -25 brings that point to the middle of the rings,
 * and all turn together about 48, 48. `line` colours the rings alone, so the caller gives the sign
 * the same colour.
 */
const stamp = (line, sign) =>
  picture(
    96,
    96,
    at(
      48,
      48,
      circle(0, 0, 42, { line, width: 3 }) +
        circle(0, 0, 35, { line, width: 1.4, more: 'stroke-dasharray="3 4"' }) +
        at(-25, -25, sign),
      { turn: -14 },
    ),
  )

/**
 * Stands at y 0; the caller moves the finished row to its height.
 */
const cell = (x, label, fill = white) =>
  box(x, 0, 30, 18, 2, { fill, line: '#C9CFD8', width: 1 }) + text(x + 15, 13, label, { size: 9, fill: ink })

/** The paper sheet that a clinic fills in by hand. */
function paper(filled) {
  // Handwriting, left out on the blank sheet. Both sheets share all printed parts and so cannot
  // drift apart.
  const pen = (x, y, words, more = {}) =>
    filled ? text(x, y, words, { size: 15, fill: '#2C62C9', anchor: 'start', weight: 400, ...more }) : ''
  // The label's width is reckoned as 13 a character, its font size, which suits full-width
  // characters. '门诊：' at 32 ends at 71, so the rule starts at 75 and the value at 83. A label in
  // narrow letters would leave a gap.
  const row = (y, label, value = '', x = 32, to = 388) =>
    text(x, y, label, { size: 13, anchor: 'start' }) +
    path(`M${x + label.length * 13 + 4} ${y + 4}H${to}`, { line: '#A4ABB6', width: 1 }) +
    pen(x + label.length * 13 + 12, y, value)
  // `on` shows on the filled sheet alone. The tick ends a little outside the box, as one made by
  // hand.
  const option = (x, y, label, on) =>
    box(x, y - 11, 12, 12, 2, { line: ink, width: 1.2 }) +
    (filled && on
      ? path(`M${x + 2} ${y - 5}L${x + 5} ${y - 1}L${x + 13} ${y - 13}`, { line: '#2C62C9', width: 2 })
      : '') +
    text(x + 18, y, label, { size: 13, anchor: 'start' })
  // Sixteen cells at steps of 22.4 fill the sheet from 32 to about 388. `cell` draws 30 wide, so
  // the text replacement narrows it to 20.6 and depends on how `box` writes its width. The number
  // is set apart at 42.3, the middle of the narrowed cell, and the label of `cell` stays empty.
  const teeth = (y, numbers) =>
    numbers
      .map(
        (fdi, i) =>
          cell(32 + i * 22.4, '', white).replace('width="30"', 'width="20.6"') +
          text(42.3 + i * 22.4, 13, fdi, { size: 10 }),
      )
      .join('')
      .replace(/^/, `<g transform="translate(0 ${y})">`) + '</g>'
  // Circles a number by its middle: 154, 181 is the sixth cell of the upper row, 13, since 42.3 +
  // 5 × 22.4 = 154.3 and 172 + 9 = 181. At 177 follows 12. If the cells move, these have to move
  // too.
  const ring = (x, y) =>
    filled ? `<ellipse cx="${x}" cy="${y}" rx="13" ry="12" stroke="#2C62C9" stroke-width="1.8"/>` : ''
  // White paper first, the rings after the teeth so that the pen lies on top. The example's
  // entries belong together: two rings, quantity 2, and the joined crowns ticked.
  return (
    box(0, 0, 420, 594, 0, { fill: white }) +
    tooth({ x: 30, y: 22, size: 34, fill: green, line: green, width: 1, fold: false }) +
    text(210, 48, '义齿设计单', { size: 22, weight: 700 }) +
    text(388, 46, '棠岳云舟', { size: 12, anchor: 'end', fill: '#5F9A0C' }) +
    path('M32 66H388', { line: green, width: 2 }) +
    row(96, '门诊：', '丙门诊', 32, 200) +
    row(96, '医生：', '测试医生', 216) +
    row(126, '患者：', '患者甲', 32, 200) +
    row(126, '年龄：', '30', 216, 292) +
    row(126, '性别：', '男', 304) +
    text(32, 162, '修复牙位', { size: 13, weight: 700, anchor: 'start' }) +
    teeth(172, [18, 17, 16, 15, 14, 13, 12, 11, 21, 22, 23, 24, 25, 26, 27, 28]) +
    teeth(194, [48, 47, 46, 45, 44, 43, 42, 41, 31, 32, 33, 34, 35, 36, 37, 38]) +
    ring(154, 181) +
    ring(177, 181) +
    text(32, 242, '类型', { size: 13, weight: 700, anchor: 'start' }) +
    option(80, 242, '单冠', false) +
    option(150, 242, '连冠', true) +
    option(220, 242, '贴面', false) +
    option(290, 242, '嵌体', false) +
    text(32, 272, '材料', { size: 13, weight: 700, anchor: 'start' }) +
    option(80, 272, '全瓷', true) +
    option(150, 272, '烤瓷', false) +
    option(220, 272, '金属', false) +
    option(290, 272, '其他', false) +
    row(304, '牙色：', 'A2', 32, 200) +
    row(304, '数量：', '2', 216) +
    text(32, 338, '形态与颜色', { size: 13, weight: 700, anchor: 'start' }) +
    [32, 156, 280]
      .map(
        (x) =>
          box(x, 350, 108, 96, 6, { line: '#C9CFD8', width: 1 }) +
          tooth({ x: x + 14, y: 358, size: 80, line: '#A4ABB6', width: 1.4, fold: false }),
      )
      .join('') +
    pen(77, 392, 'A2') +
    pen(201, 392, 'A3') +
    text(32, 474, '补充说明', { size: 13, weight: 700, anchor: 'start' }) +
    [500, 526].map((y) => path(`M32 ${y}H388`, { line: '#C9CFD8', width: 1 })).join('') +
    pen(40, 495, '边缘自然过渡，咬合正常') +
    row(562, '医生签名：', '测试医生', 32, 200) +
    row(562, '日期：', '01-01', 216)
  )
}

/**
 * In commbg the gradient ends at 320 in the colour of the ground below, so that no edge shows
 * there.
 */
export default {
  'gaoding.png': picture(
    72,
    26,
    shade('gold', '#FFE7AE', '#F4C766', { y2: 0 }) +
      path('M12 1H71V25H12Q1 25 4 13T12 1Z', { fill: 'url(#gold)', line: 'none' }) +
      glyph('diamond', { x: 13, y: 4, size: 18, color: '#8A5A12', fill: '#FFF6DF', width: 1.5 }) +
      sparkle(44, 13, 6, '#8A5A12') +
      sparkle(57, 13, 4.5, '#8A5A12'),
  ),
  'videoCover.png': picture(
    160,
    160,
    shade('dusk', '#E6F5D0', '#C3E48C') +
      box(0, 0, 160, 160, 0, { fill: 'url(#dusk)' }) +
      circle(134, 22, 44, { fill: white, more: 'opacity="0.25"' }) +
      tooth({ x: 30, y: 30, size: 100, fill: '#F3FAE7', line: '#A9CF74', width: 2.4 }),
    { scale: 2 },
  ),

  'paperProdTemplate.png': picture(420, 594, paper(false), { scale: 3 }),
  'paperProdExample.png': picture(420, 594, paper(true), { scale: 2 }),

  'warrantyCanvasFinger.png': picture(28, 28, glyph('fingerprint', { size: 28, color: '#5F9A0C', width: 1.8 })),

  'orderPaySuccess.png': stamp('#7CC41B', path('M10 27 21 37 41 15', { line: '#7CC41B', width: 6 })),
  'orderPayCancel.png': stamp('#A4ABB6', path('M13 13 37 37M37 13 13 37', { line: '#A4ABB6', width: 6 })),
  'commbg.png': picture(
    375,
    812,
    shade('page', '#DDF2B8', '#F5F5F5', { x2: 0 }) +
      box(0, 0, 375, 812, 0, { fill: '#F5F5F5' }) +
      box(0, 0, 375, 320, 0, { fill: 'url(#page)' }),
    { scale: 2 },
  ),
}
