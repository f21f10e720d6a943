// The buttons of the home tab and the menus of account and clinic.
import { circle, glyph, ink, path, picture, tints, white } from '../brush.mjs'

const sign = (name) => picture(24, 24, glyph(name))
const analysis = (body) => picture(36, 36, body, { view: '0 0 36 36' })
const profile = path('M9 31C5 24 5 12 12 7 19 2 28 6 28 13L31 19Q31 21 28 21L28.5 26Q27.5 28 23 27L22 32', {
  fill: white,
  width: 1.6,
})

export default {
  'btn_model.png': sign('package-export'),
  'btn_topay.png': sign('building-factory-2'),
  'btn_confirmcase.png': sign('clipboard-check'),
  'home_share.png': sign('photo-share'),
  'btn_democase.png': sign('presentation'),
  'btn_todo.png': sign('wallet'),
  'btn_stagebox.png': sign('archive'),
  'btn_analys.png': sign('ruler-measure'),
  'btn_school.png': sign('school'),
  'btn_pointmall.png': sign('gift'),
  'btn_mallorder.png': sign('receipt'),
  'btn_cart.png': sign('shopping-cart'),
  'btn_coupon.png': sign('ticket'),
  'btn_invoice.png': sign('file-invoice'),

  'account_icon_1.png': sign('building-hospital'),
  'account_icon_2.png': sign('link'),
  'account_icon_3.png': sign('users'),
  'account_icon_4.png': sign('map-pin'),
  'btn_preference.png': sign('adjustments-horizontal'),
  'account_icon_6.png': sign('ticket'),
  'account_icon_8.png': sign('headset'),
  'account_invoice_icon.png': sign('file-invoice'),
  'account_lottery.png': sign('confetti'),
  'account_icon_7.png': sign('settings'),

  'icon_touyingceliang-01.png': analysis(
    profile +
      path('M14 12 25 24M25 12 13 23', { line: '#4A9FEA', width: 1.4 }) +
      circle(14, 12, 1.8, { fill: '#4A9FEA' }) +
      circle(25, 24, 1.8, { fill: '#4A9FEA' }) +
      circle(25, 12, 1.8, { fill: '#4A9FEA' }),
  ),
  'icon_cemaofenxi.png': analysis(
    profile +
      path('M28 6Q35 18 30 30', { line: '#90D12E', width: 1.6, more: 'stroke-dasharray="2.4 2.6"' }) +
      path('M12 17H21M17.5 13.5 21 17 17.5 20.5', { line: '#90D12E', width: 1.6 }),
  ),
  'icon_mianxingfenxi-01.png': analysis(
    path('M7 15C7 7 12 4 18 4S29 7 29 15C29 26 23 32 18 32S7 26 7 15Z', { fill: white, width: 1.6 }) +
      circle(13.5, 15, 1.3, { fill: ink }) +
      circle(22.5, 15, 1.3, { fill: ink }) +
      path('M14.5 24Q18 27 21.5 24', { width: 1.6 }) +
      path('M3 11H33M3 20H33M18 2V34', { line: '#F0879A', width: 1.2, more: 'stroke-dasharray="2.2 2.4"' }),
  ),
  'icon_gulingfenxi-01.png': analysis(
    glyph('bone', { x: 2, y: 3, size: 25, width: 1.6, fill: white }) +
      circle(26, 26, 7, { fill: tints.purple.ground, line: '#8A6BE0', width: 1.5 }) +
      path('M26 22.5V26L28.4 27.6', { line: '#8A6BE0', width: 1.5 }),
  ),
}
