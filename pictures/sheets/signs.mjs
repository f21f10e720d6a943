// Ticks, crosses, steps and other small signs of the controls.
import { box, circle, green, ink, path, picture, red, soft, tints, white } from '../brush.mjs'
import { plain } from '../scenes.mjs'
import { tooth } from '../teeth.mjs'

const tick = (line = white, width = 2) => path('M6 10.4 9 13.2 14.2 7.4', { line, width })
const round = (sign, size = 20) => picture(size, size, sign, { view: '0 0 20 20' })

const ticked = round(circle(10, 10, 9.2, { fill: green }) + tick())
const empty = (line) => round(circle(10, 10, 8.6, { fill: white, line, width: 1.2 }))
const cross = (color) => plain('x', 24, { color })

export default {
  'successCheck.png': ticked,
  'xuanzhong.png': ticked,
  'unchecked.png': empty('#C9CFD8'),
  'weixuanzhong.png': empty('#C9CFD8'),
  'defaultCheck.png': empty('#C9CFD8'),
  '339-checkbox-checked.png': round(box(1, 1, 18, 18, 4, { fill: green }) + tick()),
  'checkbox-nor.png': round(box(1.6, 1.6, 16.8, 16.8, 4, { fill: white, line: '#C9CFD8', width: 1.2 })),
  'order8_sel.png': picture(
    32,
    32,
    path('M32 0V32L0 0Z', { fill: green, line: 'none' }) +
      path('M17.5 8.4 21 11.6 26.6 5', { line: white, width: 2.2 }),
  ),

  'stepActive.png': round(circle(10, 10, 9.5, { fill: green }) + circle(10, 10, 5.2, { fill: white })),
  'stepSuccess.png': round(circle(10, 10, 9.5, { fill: '#DDF0BD' }) + tick('#5F9A0C')),
  'stepError.png': round(
    circle(10, 10, 9.5, { fill: '#FFDAD9' }) + path('M10 5.4V10.8M10 14.2V14.3', { line: red, width: 2 }),
  ),

  'popupClose.png': cross(soft),
  'modal_colse_img.png': cross(soft),
  'del.png': picture(
    32,
    32,
    circle(16, 16, 14.6, { line: white, width: 1.6 }) +
      path('M10.8 10.8 21.2 21.2M21.2 10.8 10.8 21.2', { line: white, width: 1.8 }),
  ),
  'copyIcon.png': plain('copy', 20, { color: '#5F9A0C' }),
  'scanicon.png': plain('scan', 24),
  'gototop.png': plain('arrow-bar-to-up', 24),
  'upload_icon.png': plain('camera-plus', 32, { color: '#A4ABB6' }),
  'file_icon.png': picture(
    32,
    32,
    path('M7 2H20L27 9V28Q27 30 25 30H7Q5 30 5 28V4Q5 2 7 2Z', { fill: '#E4F3FE', width: 1.6 }) +
      path('M20 2V9H27', { fill: white, width: 1.6 }) +
      tooth({ x: 9, y: 12, size: 14, width: 1.2 }),
  ),
  'playicon.png': picture(
    40,
    40,
    circle(20, 20, 19, { fill: '#1C222B', more: 'opacity="0.55"' }) +
      circle(20, 20, 18.2, { line: white, width: 1.6 }) +
      path('M16.5 13 27.5 20 16.5 27Z', { fill: white, line: white }),
  ),
  'modelQcWarning.png': plain('alert-triangle', 48, { color: '#E08A1E', fill: '#FFEEDC', width: 1.3 }),
  'picture_analysis.png': plain('ruler-measure', 20, { color: '#5F9A0C' }),
  'icon-xiaoface.png': plain('mood-smile', 20, { color: '#5F9A0C', fill: tints.green.ground }),
  'icon-kuguaface.png': plain('mood-sad', 20, { color: soft, fill: tints.grey.ground }),
  'protocol_icon.png': plain('file-certificate', 24, { color: ink, fill: '#E6F5D0' }),
}
