import { type Ask, defineArea, refuse } from '../area'
import { type Address, ownAddress } from '../core/addresses'

function personalAddress(ask: Ask): Address {
  const address = ownAddress(ask, ask.body.id)
  if (address.isMain) refuse('机构地址不能修改')
  return address
}

function readForm(body: Ask['body']) {
  // The app sends a region as "code●name".
  const region = (value: unknown) =>
    String(value ?? '')
      .split('●')
      .at(-1) ?? ''
  const form = {
    name: String(body.name ?? ''),
    phone: String(body.phone ?? ''),
    province: region(body.province),
    city: region(body.city),
    district: region(body.district),
    address: String(body.address ?? ''),
  }
  if (!form.name || !form.phone || !form.province || !form.address) refuse('请完善地址信息')
  return form
}

export const addresses = defineArea({
  seed({ state, newId }) {
    const own = state.clinics.map(({ clinicId, clinicName }, index) => ({
      ...{ id: newId(), clinicId, name: clinicName, phone: `1380000010${index + 1}` },
      ...{ province: '浙江省', city: '杭州市', district: '西湖区', address: `示例路${index + 1}号` },
      ...{ isMain: 1, isDefault: 1 },
    }))
    const personal = { ...own[3], id: newId(), name: '测试护士丁', phone: '13800000114', isMain: 0, isDefault: 0 }
    return { addresses: [...own, { ...personal, address: '示例路14号前台' }] }
  },

  handlers: {
    'POST /tenant-api/deliveryAddress/listAddress': ({ state, clinic }) =>
      state.addresses.filter(({ clinicId }) => clinicId === clinic.clinicId),

    'POST /tenant-api/deliveryAddress/addAddress': ({ backend, state, clinic, body }) => {
      const id = backend.newId()
      state.addresses.push({ id, clinicId: clinic.clinicId, ...readForm(body), isMain: 0, isDefault: 0 })
      return id
    },

    'POST /tenant-api/deliveryAddress/updateAddress': (ask) => {
      Object.assign(personalAddress(ask), readForm(ask.body))
      return null
    },

    'POST /tenant-api/deliveryAddress/delAddress': (ask) => {
      const address = personalAddress(ask)
      ask.state.addresses = ask.state.addresses.filter((other) => other !== address)
      return null
    },

    'POST /tenant-api/deliveryAddress/setDefault': (ask) => {
      const address = ownAddress(ask, ask.body.id)
      for (const other of ask.state.addresses) {
        if (other.clinicId === address.clinicId) other.isDefault = other === address ? 1 : 0
      }
      return null
    },
  },
})
