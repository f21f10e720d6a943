// The buttons of the home tab and the menus of account and clinic.
import { glyph, picture } from '../brush.mjs'

/**
 * The glyph gets no place or size, so its defaults have to fill the 24 by 24 picture. `name` must
 * be one that `glyph` knows.
 */
const sign = (name) => picture(24, 24, glyph(name))

/**
 * Keys are file names, so changing one renames the picture. Signs may repeat: 'ticket' serves
 * btn_coupon and account_icon_6, 'file-invoice' both invoice buttons.
 */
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
}
