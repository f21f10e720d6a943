import { serveStatic } from '@hono/node-server/serve-static'
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import { PRODUCT } from '@/domain/products'
import type { ApplianceBrand } from '@/domain/records/brand'
import type { ChildProduct } from '@/domain/records/diagnosis'
import { defineArea, reply } from '../area'
import { sampleBrands } from '../samples/brands'

declare module '../area' {
  interface State {
    childProducts: ChildProduct[]
    createBanners: { picture: string; url: string }[]
  }
}

const extras: Record<number, Record<string, unknown>> = {
  [PRODUCT.denture]: { dentureType: [1, 2, 3] },
  [PRODUCT.appliance]: { directProduceShow: true },
}

export const catalogue = defineArea({
  seed: () => ({
    brands: sampleBrands(),
    childProducts: ['A', 'B', 'C'].map((letter, index) => ({
      id: index + 1,
      productName: `硅胶产品${letter}`,
      specName: '标准型',
      specCode: `${letter}-1`,
      image: 'static/products/child-trainer.svg',
      parameterParams: [
        { parameterName: '适用年龄', parameterType: '0', parameterValue: '4～12岁' },
        { parameterName: '示意图', parameterType: '1', parameterValue: 'static/products/child-trainer.svg' },
      ],
    })),
    equityPackages: {
      [PRODUCT.denture]: [
        {
          id: 1,
          name: '匠心服务包',
          price: 99.5,
          description: '专人跟单，优先制作',
          imageUrl: 'static/products/crown.svg,samples/rights.png',
        },
      ],
    },
    createBanners: [{ picture: 'static/createBanner.png', url: '/create/dentureTeeth/create?createType=quick' }],
  }),

  handlers: {
    'GET /tayuline-api/order/open/type-intro': ({ state }) => {
      const products = state.orderTypes.names.map(({ code, name }) => ({
        id: code,
        orderType: code,
        orderTypeName: name,
      }))
      const partner = state.brands[PRODUCT.denture].find((brand) => brand.brandName === PARTNER_BRAND)
      const partnerProduct = { id: 20, orderType: PRODUCT.denture, orderTypeName: PARTNER_BRAND, brandId: partner?.id }
      return reply(partner ? [...products, partnerProduct] : products, { banners: state.createBanners })
    },

    'GET /tayuline-api/brand/list/{orderType}[/{brandId}]': ({ state, params, origin }) => {
      const brands = state.brands[Number(params.orderType)] ?? []
      return reply(
        brands
          .filter((brand) => !params.brandId || String(brand.id) === params.brandId)
          .map((brand) => {
            const [picture = 'static/logo.png'] = brand.brandImage?.split(',') ?? []
            return { brandLogo: `${origin}/files/upload/${picture}`, ...brand }
          }),
        extras[Number(params.orderType)],
      )
    },

    'GET /tayuline-api/brand/applianceProduct': ({ state }) =>
      (state.brands[PRODUCT.appliance] as ApplianceBrand[]).map(({ id, product, accessory, trayColor, settings }) => ({
        brandId: id,
        product,
        accessory,
        trayColor,
        settings,
      })),

    'GET /tayuline-api/brand/childProduct': ({ state, origin }) =>
      state.childProducts.map((product) => ({
        ...product,
        parameterParams: product.parameterParams?.map((row) =>
          row.parameterType === '0' ? row : { ...row, parameterValue: `${origin}/${row.parameterValue}` },
        ),
      })),

    'GET /tayuline-api/brand/getRubberTrayColor': ({ state }) =>
      (state.brands[PRODUCT.appliance] as ApplianceBrand[])
        .flatMap((brand) => brand.trayColor ?? [])
        .map(({ id: _, ...color }) => color),
  },

  routes(app) {
    // The samples show the app's own pictures, and some that the app does not need.
    for (const root of ['/files/upload', '/files/obs']) {
      app.get(`${root}/static/*`, (c) => c.redirect(c.req.path.slice(root.length)))
      const rewriteRequestPath = (path: string) => path.slice(`${root}/samples`.length)
      app.get(`${root}/samples/*`, serveStatic({ root: 'backend/samples/pictures', rewriteRequestPath }))
    }
  },
})
