// Writes the scanner guides that the app opens as PDF files below public/: `node scripts/writeGuides.mjs`.
import { fileURLToPath } from 'node:url'
import { chromium } from '@playwright/test'
import { findChromium } from './chromium.mjs'

const choose = (platform, word) => `回到手机端，在病例的“模型”中点击“${platform}”，按${word}搜索，点选对应的一条。`
const help = '仍无法解决时，请点击页面右下角的在线客服。'

const guides = {
  先临口扫关联设置须知: {
    intro: '完成一次绑定后，门诊在先临云平台上的口扫订单可以直接用于下单，无需再次上传文件。',
    steps: [
      '在电脑上打开网页版棠岳云舟，登录门诊账号。',
      '进入先临口扫云平台绑定，填写门诊的先临云平台账号并确认授权。',
      '在先临口扫软件中完成扫描，填写患者姓名，并将订单上传至云平台。',
      choose('先临口扫', '患者姓名'),
    ],
    questions: [
      ['列表中没有任何订单', '门诊尚未绑定，或绑定的是另一个先临账号，请在电脑网页版中检查。'],
      ['找不到某位患者', '该订单还没有上传完成，或上传时填写的姓名不同。'],
    ],
  },
  柯梵达口扫设置须知: {
    intro: '使用柯梵达口扫的门诊，扫描完成后即可在手机端选择口扫订单。',
    steps: [
      '在柯梵达口扫软件中登录门诊账号，账号须与棠岳云舟的门诊一致。',
      '新建扫描订单，填写患者姓名并选择口扫类型。',
      '扫描完成后点击发送，等待软件提示上传成功。',
      choose('柯梵达口扫', '患者姓名'),
    ],
    questions: [
      ['列表显示“暂无数据”', '请确认口扫软件登录的是本门诊的账号，且订单已上传成功。'],
      ['选错了订单', '在已选订单上点击“修改”，重新选择即可。'],
    ],
  },
  棠小岳口扫平台: {
    intro: '安装管理软件后，各品牌口扫导出的文件都可以快捷发送到棠岳云舟平台。',
    steps: [
      '联系客服，在口扫电脑上安装管理软件并登录门诊账号。',
      '在软件中选择口扫文件的保存文件夹。',
      '扫描完成后导出文件，在软件中勾选并点击发送。',
      choose('棠小岳口扫平台', '文件名称'),
    ],
    questions: [
      ['文件没有出现在列表中', '请确认软件中的发送进度已完成，再重新打开列表。'],
      ['文件名称难以辨认', '导出前以患者姓名命名文件，便于搜索。'],
    ],
  },
}

const page = (
  title,
  { intro, steps, questions },
) => `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><title>${title}</title>
<style>
  body { margin: 0; color: #1c222b; font: 15px/1.8 'Noto Sans CJK SC', sans-serif; }
  h1 { margin: 0 0 8px; padding: 20px 24px; border-radius: 12px; background: #90d12e; color: #fff; font-size: 24px; }
  h2 { margin: 28px 0 8px; font-size: 17px; }
  li { margin: 8px 0; }
  dt { margin-top: 12px; font-weight: bold; }
  dd { margin: 0; color: #6b7482; }
</style>
<h1>${title}</h1><p>${intro}</p>
<h2>操作步骤</h2><ol>${steps.map((step) => `<li>${step}</li>`).join('')}</ol>
<h2>常见问题</h2><dl>${questions.map(([question, answer]) => `<dt>${question}</dt><dd>${answer}</dd>`).join('')}</dl>
<p>${help}</p></html>`

const browser = await chromium.launch({ executablePath: findChromium() })
const tab = await browser.newPage()
for (const [title, guide] of Object.entries(guides)) {
  await tab.setContent(page(title, guide))
  await tab.pdf({
    path: fileURLToPath(new URL(`../public/${title}.pdf`, import.meta.url)),
    width: '148mm',
    height: '210mm',
    margin: { top: '12mm', right: '12mm', bottom: '12mm', left: '12mm' },
    printBackground: true,
  })
}
await browser.close()
