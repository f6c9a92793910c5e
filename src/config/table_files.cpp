#include "config/table_files.h"

const std::string xmlPath = "Xml/Xml_zh_CN/";
const std::string staticDataPath = "StaticData/StaticData_zh_CN/";
const std::string mapPath = "Map/Map_zh_CN/";

namespace {

constexpr int kTowerFloors = 350;

// In the order of their table ids, from XML_NAME::FirstCampaignMap on.
// clang-format off
constexpr const char* kCampaignMaps[] = {
    "huangjin1", "huangjin2", "dongzuo1", "dongzuo2", "JDWJ", "yuanshu1", "yuanshu2", "GSZ", "ZHANGLU", "LIUBIAO",
    "LIUZHANG1", "LIUZHANG2", "MATENG1", "MATENG2", "YUANSHAO1", "YUANSHAO2", "LVBU", "MENGHUO", "FB1", "FB2", "FB3",
    "FB4", "FB5", "FB6", "FB7", "FB8", "FB9", "CIBIWEI", "CIBISW", "hanxuan", "CIBIWEI2", "YILING", "FanCheng",
    "DingJunShan", "simayi", "XiQiang", "SiYi", "ZuoCi", "ZJ", "ZJ2", "Dongzhuo", "tianzhushand", "SIYIJUNYING",
    "taishidiantang", "nanbeierdou", "yutuntianxia", "jitiantai", "digong", "dengai", "hejin", "dingyuan",
    "haizhanyuyan", "hanjiang", "shibingzhizhen", "muniuzhizhen", "baimenfeijiang", "mengjiangwushuang", "yudu",
    "rongshu", "yanggu", "houyi", "qingmingjie", "zhonghui", "gongsunyuan", "wenyang", "zhugedan", "shengdanjie",
    "wanshengjie", "gongsundu", "xiakou", "kangjihaidao", "nian", "yuanxiao", "wulin", "shanyue", "wangji",
    "shouchun", "heiyao", "heishan", "niutoushan", "lean", "chengyang", "shangdang", "wuwei", "tianfa", "yangyi",
    "haixian_", "yangpingguan", "qiangzu", "dongyun", "jieting2", "xianglang", "sunxin", "sunxiu", "niuzhu",
    "simayan", "simajun", "simaliang", "ZuoCi_1", "ZJ_1", "ZJ2_1", "Dongzhuo_1", "nanbeierdou_1", "yutuntianxia_1",
    "dengai_1", "hejin_1", "dingyuan_1", "shibingzhizhen_1", "muniuzhizhen_1", "baimenfeijiang_1",
    "mengjiangwushuang_1", "yudu_1", "yanggu_1", "zhonghui_1", "gongsundu_1", "gongsunyuan_1", "wenyang_1",
    "zhugedan_1", "shanyue_1", "wangji_1", "shouchun_1", "niutoushan_1", "lean_1", "chengyang_1", "shangdang_1",
    "wuwei_1", "tianfa_1", "yangyi_1", "yangpingguan_1", "qiangzu_1", "dongyun_1", "jieting2_1", "xianglang_1",
    "sunxin_1", "sunxiu_1", "niuzhu_1", "simayan_1", "simajun_1", "simaliang_1", "simayi2", "simayi2_1", "simawei",
    "simawei_1", "yingziguanyu", "yingziguanyu_1", "yingzilvmeng", "jinengshu", "yingzilvmeng_1", "yingzishamoke",
    "yingzishamoke_1", "yingziluxun", "luxunshili_1", "huoshaolianying", "wuhoushili", "huohaolianying_1",
    "guanglingzhizhan", "wuhoushili_1", "tiangongzhinu", "guanglingzhizhan_1", "meiniangtianshi", "tianggongzhinu_1",
    "huaxiongjuntuan", "meiniangtianshi_1", "ranjingluoyang", "huaxiongjuntuan_1", "xiangyangzhizhan",
    "ranjingluoyang_1", "changanzhizhan", "xiangyangzhizhan_1", "yanzhouzhizhan", "changanzhizhan_1", "xuzhouzhizhan",
    "yanzhouzhizhan_1", "lvbulaixi", "xuzhouzhizhan_1", "meiwuhunzhan", "quazhizhan", "lvbulaixi_1", "xiaopeiluandou",
    "xiongqunbingqi", "meiwuhunzhan_1", "quazhizhan_1", "rangchengzhizhan", "fengxianyunming", "xiaopeiluandou_1",
    "qunxiongbingqi_1", "xudouzhizhan", "rangchengzhizhan_1", "fengxianyunm_1", "zhujiulunyingxiong", "toutianhuanri",
    "zhuxionglunyingxiong_1", "xuduzhizhan_1", "xiongbingbaiwan", "baimajiewei", "xiongbingbaiwan_1",
    "toutianhuanri_1", "guanduyishi", "qianlizoudanji", "baimajiewei_1", "junchenjuyi", "bawangyunming",
    "guanduyishi_1", "qianlizoudanji_1", "wuchaoshishou", "yifuliubiao", "junchenjuyi_1", "bawangyunming_1",
    "yizhouzhizhan", "jidingliaodong", "wuchaoshishou_1", "yifuliubiao_1", "yuematanqi", "shanfujiuzhu",
    "yizhouzhizhan_1", "jidingliaodong_1", "jixifancheng", "wolongchushan", "yuematanqi_1", "shanfujiuzhu_1",
    "huangzuzhisi", "shangwuchouti", "jixifancheng_1", "wolongchushan_1", "huoshaobowangpo", "CCzhankongrong",
    "huangzuzhisi_1", "shangwuchouti_1", "huoshaoxinye", "liuzongxiangcao", "huoshaobowangpo_1", "CCzhankongrong_1",
    "baiqufuben", "xiemindujiang", "danjijiuzhu", "huoshaoxinye_1", "liuzongxiangcao_1", "xionghumengjiang",
    "yunchangchiyuan", "xiemindujiang_1", "danjijiuzhu_1", "lusudiaosang", "zhijizhouyu", "xionghumengjiang_1",
    "yunchangchiyuan_1", "liubeifuyan", "caocaozhebing", "lusudiaosang_1", "zhijizhouyu_1", "jiangganzhongji",
    "caochuanjiejian", "liubeifuyan_1", "caocaozhebing_1", "huanggaishouxing", "xianzhaxiangshu", "jiangganzhongji_1",
    "caochuanjiejian_1", "pangtongxianji", "caocaofushi", "suochuanzhizhan", "huanggaishouxing_1",
    "xianzhaxiangshu_1", "zhugejifeng", "zhouyuzhonghuo", "caocaocanbai", "pangtongxianji_1", "caocaofushi_1",
    "suochuanzhizhan_1", "zhisuanhuarong", "dazhandongwu", "shenjimiaosuan", "zhugejifeng_1", "zhouyuzhonghuo_1",
    "caocaocanbai_1", "yiqizhouyu", "linglingzhizhan", "guiyangzhizhan", "zhisuanhuarong_1", "dazhandongwu_1",
    "shenjimiaosuan_1", "changshazhizhan", "dazhansunquan", "liubeizuixu", "yiqizhouyu_1", "linglingzhizhan_1",
    "guiyangzhizhan_1",
};
// clang-format on

constexpr const char* kEliteMaps[] = {"heiyaoshi", "huoyanshan", "penglaixianshan",
                                      "moyu",      "mingyu",     "bingshuangxueyu"};

std::string towerFloorFile(int floor) {
  const bool capital = floor >= 251 && floor <= 300;  // these fifty were published with a capital letter
  return mapPath + (capital ? "Tower/Lv_" : "Tower/lv_") + std::to_string(floor) + ".xml";
}

std::array<std::string, kTableFileCount> listFiles() {
  std::array<std::string, kTableFileCount> files;
  const std::string &inClient = xmlPath, &inRules = staticDataPath, &inMaps = mapPath;
#define TABLE(id, name, folder, file) files[id] = in##folder + file;
#include "config/table_list.inc"
#undef TABLE

  int id = int(XML_NAME::FirstTowerFloor);
  for (int floor = 1; floor <= kTowerFloors; ++floor) files[id++] = towerFloorFile(floor);
  for (const char* name : kCampaignMaps) files[id++] = mapPath + "Campaign/" + name + ".xml";
  for (const char* name : kEliteMaps) files[id++] = mapPath + "Elite/" + name + ".xml";
  return files;
}

}  // namespace

const std::array<std::string, kTableFileCount> XML_FILE_NAME = listFiles();

std::map<std::string, std::string>& config::updatedFiles() {
  static auto* files = new std::map<std::string, std::string>;  // workers may still read it while the process ends
  return *files;
}
